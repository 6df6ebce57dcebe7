/*
 * Checks how the linked columns fill, with replies that the tests release by hand. Each request
 * lands in `asked`, and answering it lets `load` go on to the next level, so a position in `asked`
 * tells the order of asking. Opening from the default start spends three requests; the next move's
 * is `asked[3]`.
 */
import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { settled } from '@/platform/pages/testPage'
import { useRegions, type Region } from './regions'

/**
 * Keyed by the parent's id, 0 for the provinces. The empty list of 3 is a reply, not a failure.
 */
const names: Record<string, Region[]> = {
  0: [{ area_id: 1, area_name: '浙江' }, { area_id: 2, area_name: '江苏' }, { area_id: 3, area_name: '海南' }],
  1: [{ area_id: 11, area_name: '杭州' }, { area_id: 12, area_name: '宁波' }],
  11: [{ area_id: 111, area_name: '西湖区' }],
  12: [{ area_id: 121, area_name: '海曙区' }, { area_id: 122, area_name: '江北区' }],
  2: [{ area_id: 21, area_name: '南京' }],
  21: [{ area_id: 211, area_name: '玄武区' }],
  3: [],
}

/** Replies come when the test says so. */
function picker(start = [0, 0, 0]) {
  const asked: { parent: string | number; answer: (rows?: Region[]) => Promise<void>; fail: () => Promise<void> }[] = []
  const regions = effectScope().run(() =>
    useRegions(
      (parent) =>
        new Promise((resolve) => {
          asked.push({
            parent,
            answer(rows = names[parent]) {
              resolve(rows)
              return settled()
            },
            fail() {
              resolve(undefined)
              return settled()
            },
          })
        }),
      start,
    ),
  )!
  const answerAll = async () => {
    // Starts at the latest request, which must still be waiting, and goes on while an answer
    // brings another. Earlier ones stay unanswered.
    for (let next = asked.length - 1; next < asked.length; next++) await asked[next]!.answer()
  }
  return { ...regions, asked, answerAll, parents: () => asked.map((ask) => ask.parent) }
}

test('opening asks for one level after the other, once', async () => {
  const { open, answerAll, parents, chosen, state } = picker([0, 1, 1])
  open()
  open()
  await answerAll()
  expect(parents()).toEqual([0, 1, 12])
  expect(chosen.value).toEqual({ label: '浙江 宁波 江北区', value: [0, 1, 1], cityCode: 12, areaCode: 122 })
  open()
  expect([parents().length, state.value]).toEqual([3, 'ready'])
})

test('while slow replies are out nothing of the old province is left, and a late one changes nothing', async () => {
  const { open, move, answerAll, asked, chosen, state } = picker()
  open()
  await answerAll()
  move(0, 2)
  move(0, 1)
  expect([chosen.value!.label, state.value]).toEqual(['江苏', 'loading'])
  await asked[4]!.answer()
  // This request was for 海南, left by the second move. It gets the cities of 浙江, since its own
  // empty list would not show in the label if it were wrongly taken.
  await asked[3]!.answer(names[1])
  expect([chosen.value!.label, state.value]).toEqual(['江苏 南京', 'loading'])
  await asked[5]!.answer()
  expect([chosen.value, state.value]).toEqual([{ label: '江苏 南京 玄武区', value: [1, 0, 0], cityCode: 21, areaCode: 211 }, 'ready'])
})

test('a failed level is asked for again, the others are not', async () => {
  const { open, move, answerAll, asked, parents, state } = picker()
  open()
  await answerAll()
  move(0, 1)
  await asked[3]!.fail()
  expect(state.value).toBe('failed')
  // The failure left `missing` at 1, so loading resumes with the cities of 2 and keeps the
  // provinces.
  open()
  await answerAll()
  expect([parents().slice(3), state.value]).toEqual([[2, 2, 21], 'ready'])
})

test('a province without cities is a choice of its own', async () => {
  const { open, move, answerAll, chosen, state } = picker()
  open()
  await answerAll()
  move(0, 2)
  await answerAll()
  // Without a city there is no parent to ask districts for, so loading ends there and `areaCode`
  // is the province's.
  expect([chosen.value, state.value]).toEqual([{ label: '海南', value: [2, 0, 0], cityCode: 0, areaCode: 3 }, 'ready'])
})
