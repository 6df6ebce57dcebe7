/** So long a look-up may keep people from what they want to do. */
const patience = 2000

/** The answer to a question that nothing has to wait for; nothing when it fails or comes too late. */
export function soon<Answer>(asked: Promise<Answer>, limit = patience): Promise<Answer | undefined> {
  const tooLate = new Promise<undefined>((resolve) => setTimeout(resolve, limit, undefined))
  return Promise.race([asked.catch((error: unknown) => void console.error(error)), tooLate])
}
