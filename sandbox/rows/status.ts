/** For actions that say how they ended by a status of their own. */
export const refused = (message: string) => ({ status: 0, message })
export const done = (message: string) => ({ status: 1, message })
