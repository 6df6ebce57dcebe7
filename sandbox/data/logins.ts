import { buyers } from './people'

/** The accounts that people are told of. */
export const logins = [
  ...buyers.map(({ name, phone, password }) => ({ role: '买家', name, phone, password })),
  { role: '商家', name: '青禾苗圃', phone: '', password: 'garden123' },
]
