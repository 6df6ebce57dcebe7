/** Every file below `pages` is a page, at its own path. */
export const byPath = <Load>(files: Record<string, Load>): Record<string, Load> =>
  Object.fromEntries(Object.entries(files).map(([file, load]) => [file.slice(2, -4), load]))
