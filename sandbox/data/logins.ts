import { buyers } from './people'

/** The accounts that people are told of. */
export const logins = [
  ...buyers.map(({ name, phone, password, payPassword }) => ({ who: '买家', name, phone, password, payPassword })),
  { who: '商家', name: '青禾苗圃', phone: '', password: 'garden123', payPassword: '' },
]
