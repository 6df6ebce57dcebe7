/*
 * Checks which rule `missingIn` reports first: each case changes a complete draft and expects the
 * text of the earliest rule that fails, or nothing.
 */
import { expect, test } from 'vitest'
import { noArea } from '@/common/area'
import { missingIn } from './check'
import { blankJoining, type JoiningDraft } from './records'

const one = { id: '1', name: '' }
/**
 * The typed texts have just the least length that passes, so one character less breaks a rule. It
 * isn't a company's until a case says so.
 */
const whole: JoiningDraft = {
  ...blankJoining(),
  company: '三字名', licence: '123456789', address: '六个字的地址', store: '六个字的店名', contacts: '小张', phone: '12345678',
  area: { id: '1', cityId: '1', name: '' }, yearId: '1', picks: [[one, one, one]], serviceIds: ['1'], tagIds: ['1'],
}

// Cases with two faults pin the order of the rules: the phone `12345` is reported before the empty
// contacts. Role `13` needs no `picks`.
test.each<[string | undefined, Partial<JoiningDraft>, role?: string, hasLicence?: boolean]>([
  ['营业执照图片未上传', { ...blankJoining(), isCompany: true }],
  ['企业名称不得少于3个字符', { isCompany: true, company: '两字', licence: '' }, '10', true],
  ['统一信用代码未填写或少于9个字符', { isCompany: true, licence: '12345678' }, '10', true],
  ['详细地址未填写或少于6个字符', { isCompany: true, address: '五个字地址', store: '' }, '10', true],
  [undefined, { isCompany: true }, '10', true],
  ['店铺名称不得为空或少于6个字符', { address: '', store: '五个字店名' }],
  ['商家不得少于6个字符', { phone: '12345', contacts: '' }],
  ['联系人不得少于2个字符', { phone: '1234567', contacts: '张' }],
  ['联系电话格式不正确', { phone: '1234567' }],
  ['请选择所在城市', { area: noArea() }],
  ['请选择开店时长', { yearId: '' }],
  ['请选择产品经营类目', { picks: [], serviceIds: [] }],
  ['请选择服务类目', { picks: [], serviceIds: [] }, '13'],
  ['请选择技能标签', { tagIds: [] }],
  [undefined, { address: '', picks: [] }, '13'],
])('%s', (missing, change, role = '10', hasLicence = false) => {
  expect(missingIn({ ...whole, ...change }, role, hasLicence)?.text).toBe(missing)
})
