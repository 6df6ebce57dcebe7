import type { JoiningDraft } from './records'

/** Suppliers say what they deal in. */
export const supplierRole = '10'

/** Whether it is missing, the label of the line where it belongs, and what people are told. */
type Rule = [isMissing: boolean, line: string, text: string]

/** What is missing, in the order of the form's rules; nothing when it can be sent. */
export function missingIn(draft: JoiningDraft, role: string, hasLicence: boolean): { line: string; text: string } | undefined {
  const ofCompany: Rule[] = [
    [!hasLicence, '营业执照图', '营业执照图片未上传'],
    [draft.company.length < 3, '企业名称', '企业名称不得少于3个字符'],
    [draft.licence.length < 9, '营业执照号', '统一信用代码未填写或少于9个字符'],
    [draft.address.length < 6, '详细地址', '详细地址未填写或少于6个字符'],
  ]
  const ofAll: Rule[] = [
    [draft.store.length < 6, '店铺名称', '店铺名称不得为空或少于6个字符'],
    [draft.phone.length < 6, '联系电话', '商家不得少于6个字符'],
    [draft.contacts.length < 2, '联系人', '联系人不得少于2个字符'],
    [draft.phone.length < 8 || draft.phone.length > 11, '联系电话', '联系电话格式不正确'],
    [!draft.area.cityId, '所在城市', '请选择所在城市'],
    [!draft.yearId, '开店时长', '请选择开店时长'],
    [role === supplierRole && !draft.picks.length, '产品经营类目', '请选择产品经营类目'],
    [!draft.serviceIds.length, '服务类目', '请选择服务类目'],
    [!draft.tagIds.length, '技能标签', '请选择技能标签'],
  ]
  const found = [...(draft.isCompany ? ofCompany : []), ...ofAll].find(([isMissing]) => isMissing)
  return found && { line: found[1], text: found[2] }
}
