/** The address of a file below `public/static`. */
export const staticFile = (name: string): string => `${import.meta.env.BASE_URL}static/${name}`
