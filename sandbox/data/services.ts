/*
 * Turns one table into two lists, the service classes and the services in them, which stores.ts
 * filters by class to tell what a store can offer. A service's id comes from its place, so a new
 * one goes to the end of its row; in the middle it would shift the ids after it.
 */
import { pictureAddress } from '../frame/addresses'
import type { Kind } from '../pictures'
import type { Service, ServiceClass } from '../records'

type Row = [id: number, name: string, colour: string, kind: Kind, services: [name: string, kind: Kind][]]

/** The client names these ids; the products come first. */
const table: Row[] = [
  [1, '找产品', '#2cb476', 'osmanthus', []],
  [14, '找设计', '#4a90e2', 'plan', [['别墅庭院设计', 'villa'], ['屋顶花园设计', 'roofgarden'], ['公园景观设计', 'park'], ['中式庭院设计', 'courtyard'], ['水景设计', 'lake'], ['施工图深化', 'plan']]],
  [15, '找施工', '#f5a623', 'site', [['庭院施工', 'courtyard'], ['绿化种植', 'street'], ['铺装工程', 'paving'], ['水景工程', 'fountain'], ['木作工程', 'pergola'], ['假山堆石', 'boulder']]],
  [13, '维保服务', '#7b61c9', 'mower', [['草坪养护', 'turf'], ['苗木修剪', 'shears'], ['病虫害防治', 'fertiliser'], ['灌溉检修', 'sprinkler'], ['水池清洗', 'waterlily']]],
  [17, '风水服务', '#c0563f', 'lantern', [['庭院风水', 'courtyard'], ['选址择向', 'villa'], ['植物布局', 'bamboo'], ['水景布局', 'lake']]],
]

export const serviceClasses: ServiceClass[] = table.map(([id, name, colour, kind]) => ({ id, name, colour, picture: pictureAddress(kind, id) }))

/**
 * Row 14 gives the ids 1401 to 1406; a class has room for 99 before they run into the next
 * hundred. Class 1 has an empty list and adds nothing.
 */
export const services: Service[] = table.flatMap(([classId, , , , rows]) =>
  rows.map(([name, kind], place) => ({ id: classId * 100 + place + 1, classId, name, picture: pictureAddress(kind, classId + place) })),
)

/** What stores say that they are good at. */
export const skillTags = ['庭院营造', '别墅花园', '市政工程', '施工图设计', '效果图', '苗木种植', '假山水景', '防腐木作', '古建修缮', '园林养护'].map((name, place) => ({ id: place + 1, name }))
