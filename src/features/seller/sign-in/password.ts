/**
 * What the back end wants to be sent in place of a typed password: here the password itself.
 * A deployment whose back end wants something else names its own file, see VITE_SELLER_PASSWORD in .env.example.
 */
export default (typed: string): string | Promise<string> => typed
