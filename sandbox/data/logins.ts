import { buyers } from './people'

/** The accounts that people are told of. */
export const logins = [
  ...buyers.map(({ name, phone, password, payPassword }) => ({ who: '买家', name, phone, password, payPassword })),
  ...['青禾苗圃', '园丁之家', '一方庭院设计'].map((name) => ({ who: '商家', name, phone: '', password: 'garden123', payPassword: '' })),
]
