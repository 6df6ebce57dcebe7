import type { JoiningDraft } from './records'

/** Suppliers say what they deal in. */
export const supplierRole = '10'

/** What is missing, in the order of the form's rules; nothing when it can be sent. */
export function missingIn(draft: JoiningDraft, role: string, hasLicence: boolean): string | undefined {
  const ofCompany: [boolean, string][] = [
    [!hasLicence, '营业执照图片未上传'],
    [draft.company.length < 3, '企业名称不得少于3个字符'],
    [draft.licence.length < 9, '统一信用代码未填写或少于9个字符'],
    [draft.address.length < 6, '详细地址未填写或少于6个字符'],
  ]
  const ofAll: [boolean, string][] = [
    [draft.store.length < 6, '店铺名称不得为空或少于6个字符'],
    [draft.phone.length < 6, '商家不得少于6个字符'],
    [draft.contacts.length < 2, '联系人不得少于2个字符'],
    [draft.phone.length < 8 || draft.phone.length > 11, '联系电话格式不正确'],
    [!draft.area.cityId, '请选择所在城市'],
    [!draft.yearId, '请选择开店时长'],
    [role === supplierRole && !draft.picks.length, '请选择产品经营类目'],
    [!draft.serviceIds.length, '请选择服务类目'],
    [!draft.tagIds.length, '请选择技能标签'],
  ]
  return [...(draft.isCompany ? ofCompany : []), ...ofAll].find(([isMissing]) => isMissing)?.[1]
}
