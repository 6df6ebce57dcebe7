/** Ends once the screen shows what has been changed by now; in a hidden window that is when it is seen again. */
export const painted = (): Promise<void> => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
