/*
 * Turns a compact table into carrier rows, numbered in table order, so a name put in the middle
 * shifts later ids.
 */
import type { Carrier } from '../records'

const table = `
A 安能物流 安迅物流
B 百世快递 百世快运
C 城际快递 长宇物流
D 德邦快递 D速物流
E EMS
F 丰网速运
G 广东邮政 国通快递
H 汇森速运 恒路物流
J 极兔速递 京东物流 佳怡物流 加运美
K 快捷速递 跨越速运
L 联昊通
M 民航快递
N 能达速递
Q 全峰快递
R 日日顺物流
S 申通快递 顺丰速运 速尔快递 盛辉物流
T 天地华宇 天天快递
X 信丰物流 新邦物流
Y 圆通速递 韵达快递 邮政快递包裹 优速快递
Z 中通快递 宅急送 中铁快运`

/**
 * Spaces part the names, so none may contain one. Line A gives ids 1 and 2, both with letter A.
 */
export const carriers: Carrier[] = table.trim().split('\n')
  .flatMap((line) => line.split(' ').slice(1).map((name) => ({ name, letter: line[0]! })))
  .map((carrier, place) => ({ id: place + 1, ...carrier }))
