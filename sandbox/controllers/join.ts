/*
 * Supplies the choices of the form for opening a store, and takes the finished form. `join_save`
 * checks the form step by step and files an application in the state 'waiting', with its pay
 * number and fee already fixed. `joiningState` decides whether a member may still apply. The
 * choices can be read without signing in, though with less in them.
 */
import { storeGrades, storeYears } from '../data/joining'
import { skillTags } from '../data/services'
import { servicesFor } from '../data/stores'
import { pictureAddress } from '../frame/addresses'
import { html, refuse, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { yuan } from '../rows/amounts'
import { joiningState } from '../rows/joining'
import { productClasses } from '../rows/productClasses'
import { storeClasses } from '../rows/stores'

/**
 * Ids go out as strings, like those of the other lists of the form.
 */
const options = (rows: readonly { id: number; name: string }[]) => rows.map(({ id, name }) => ({ id: String(id), name }))

export default {
  store_joinstate: ({ world, member }) => joiningState(world, member),

  /** The choices of the form: `id` is a role, or a class that was chosen from an earlier reply. */
  search_storeinfo({ world, member, data }) {
    const asked = Number(data.id)
    // The number may match a role or a class, and only for a signed-in member. Guests, a missing
    // id (NaN) and unknown numbers get the first class, so `own` is always set.
    const own = storeClasses.find(({ joinRole, sc_id }) => member && (joinRole === asked || sc_id === asked)) ?? storeClasses[0]!
    return {
      advpic: pictureAddress('banner', own.joinRole),
      list1: storeGrades.map(({ id, name, price }) => ({ id: String(id), name, total_price: yuan(price) })),
      list2: storeYears.map((year) => ({ id: String(year), year: `${year}年` })),
      // What belongs to the role comes first.
      list3: [own, ...storeClasses.filter((one) => one !== own)].map(({ sc_id, sc_name }) => ({ id: String(sc_id), name: sc_name })),
      list4: options(servicesFor(own.role)),
      list5: options(skillTags),
      list6: productClasses(world),
    }
  },

  // Guests get an empty list, not a refusal.
  search_productinfo: ({ world, member, data }) => ({ list: member ? productClasses(world, Number(data.id)) : [] }),

  join_save({ world, member, data, files }) {
    // Only state 1 may file; this keeps a member from sending a second application while one is
    // under way.
    if (joiningState(world, member).state !== 1) refuse('您已提交过入驻申请')
    // The request carries the number of a role; the application stores the role that belongs to
    // it.
    const role = storeClasses.find(({ joinRole }) => joinRole === Number(data.jiaose_type))?.role ?? refuse('请选择入驻角色')
    const { sg_id, joinin_year, seller_name, store_name, service, tag, area_id } = data
    // `store_class` is demanded from suppliers alone; the other fields count for all roles.
    if (!seller_name || !store_name || !service || !tag || !area_id || (role === 'supplier' && !data.store_class)) refuse('请填写完整的入驻资料')
    // The licence picture is needed for `join_type` 2 only.
    if (data.join_type === '2' && !files.file) refuse('请上传营业执照')
    // Seller and store names must be unused among existing stores. Waiting applications are not
    // compared.
    if (world.sellers.some(({ name }) => name === seller_name)) refuse('该联系电话已开通过店铺')
    if (world.stores.some(({ name }) => name === store_name)) refuse('店铺名称已存在')
    const id = nextId(world.applications)
    // The id is padded to eight digits: application 12 gets the pay number 900000000012. The fee
    // is the grade's price times the years, so 2 years at 50000 make 100000. The whole form is
    // kept with it.
    world.applications.push({
      id,
      memberId: member.id,
      role,
      state: 'waiting',
      form: data,
      payNumber: `9000${String(id).padStart(8, '0')}`,
      fee: rowOf(storeGrades, sg_id).price * Number(joinin_year),
    })
  },

  /** Stands for the operator's own web page. */
  invitation: () =>
    html(`<!doctype html><html lang="zh"><meta name="viewport" content="width=device-width"><title>诚邀入驻</title>
      <style>body { margin: 0; color: #12194c; font: 16px/1.8 system-ui } img { width: 100% } main { padding: 8px 20px }</style>
      <img src="${pictureAddress('banner', 13)}" alt=""><main><h1>诚邀入驻</h1><p>材料商、工程公司、设计师、施工与维保团队，欢迎来开店。</p></main>`),
} satisfies Controller
