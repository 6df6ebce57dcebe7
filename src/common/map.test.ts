/*
 * Checks `fromBaidu` against known pairs and `mapLink` against a made-up pattern; no map is
 * opened.
 */
import { expect, it } from 'vitest'
import { fromBaidu, mapLink } from './map'

// Published pairs of one point in both systems.
it.each([
  [116.404, 39.915, 116.397627291, 39.90865674],
  [121.48, 31.24, 121.473463977, 31.234061539],
  [0.0065, 0.006, 0, 0],
])('takes %d,%d from BD-09 to GCJ-02', (longitude, latitude, expectedLongitude, expectedLatitude) => {
  const found = fromBaidu(longitude, latitude)
  expect(found.longitude).toBeCloseTo(expectedLongitude, 9)
  // The last pair gives -0 here, which `toBeCloseTo` accepts as 0 and `toBe` would not.
  expect(found.latitude).toBeCloseTo(expectedLatitude, 9)
})

it('writes the place into the address of whatever map is wanted', () => {
  const place = { longitude: 116.404, latitude: 39.915, name: 'A&B 店', address: '长安街1号' }
  // Unencoded, the & in the name would end `q` early; `{other}` has no value and stays as written.
  const link = new URL(mapLink('https://map.example/?at={latitude},{longitude}&q={name}&street={address}&{other}', place))
  expect(link.searchParams.get('q')).toBe('A&B 店')
  expect(link.searchParams.get('street')).toBe('长安街1号')
  expect(link.searchParams.get('at')).toMatch(/^39\.908656\d*,116\.397627\d*$/)
})
