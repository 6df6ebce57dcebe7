/// <reference types="vite/client" />

/** True in development and in builds for tests: the sandbox's stand-ins are there. */
declare const __SANDBOX__: boolean
