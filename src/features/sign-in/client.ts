import { system } from '@/platform/device'

/** What the back end calls the thing that a person signs in on. */
export const client = system === 'other' ? 'wap' : system
