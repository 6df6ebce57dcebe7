/*
 * Keeps the carriers that a store uses and gathers what its form for sending an order needs. The
 * choice lives in carrierIds of the store: savedefault replaces it, and the other two actions read
 * it.
 */
import { refuse, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import { yuan } from '../rows/amounts'
import { addressRow, sendersBook } from '../rows/addresses'
import { soldGifts, soldLines } from '../rows/orders/orderLists'
import { storeOrder } from '../rows/orders/orders'
import { storeFlags } from '../rows/orders/orderStates'

export default {
  get_slist({ world, seller }) {
    const { carrierIds } = rowOf(world.stores, seller.storeId)
    return { express_array: world.carriers.map(({ id, name, letter }) => ({ id: String(id), e_name: name, e_letter: letter, checked: carrierIds.includes(id) ? 'checked' : '' })) }
  },
  savedefault({ world, seller, data }) {
    // Filtering drops empty parts, so "3,5," gives two ids and an empty text clears the choice.
    const ids = (data['cexpress[]'] ?? '').split(',').filter(Boolean)
    // Each id is looked up before the assignment, so an unknown one leaves the old choice
    // standing. Taking the id from the row also turns the text into the number that includes
    // compares.
    rowOf(world.stores, seller.storeId).carrierIds = ids.map((id) => rowOf(world.carriers, id).id)
    return 1
  },
  get_defaultexpress(call) {
    const { world, seller } = call
    const order = storeOrder(call)
    if (!storeFlags(world, order).if_store_send) refuse('订单状态已变化，不能发货')
    // An empty choice means no restriction: the form then offers all carriers, although get_slist
    // shows none as checked.
    const { carrierIds } = rowOf(world.stores, seller.storeId)
    // Without a default address, daddress_info below is an empty array instead of an object.
    const sender = world.senderAddresses.find(({ storeId, isDefault }) => storeId === seller.storeId && isDefault)
    const { name, phone, address } = order.receiver
    return {
      orderinfo: {
        order_sn: order.number,
        goods_list: soldLines(world, order, 'image_240_url'),
        zengpin_list: soldGifts(world, order),
        shipping_fee: yuan(order.freight),
        order_amount: yuan(order.total),
        extend_order_common: { reciver_name: name, reciver_info: { phone, address } },
      },
      daddress_info: sender ? only(addressRow(world, sender, sendersBook), 'address_id', 'seller_name', 'telphone', 'area_info', 'address') : [],
      express_array: world.carriers.filter(({ id }) => !carrierIds.length || carrierIds.includes(id)).map(({ id, name: e_name }) => ({ id: String(id), e_name })),
    }
  },
} satisfies Controller
