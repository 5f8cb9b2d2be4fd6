import { FlashList } from '@shopify/flash-list'
import { ConsecutiveNumbers } from '@shopify/flash-list/dist/recyclerview/helpers/ConsecutiveNumbers'
import { RenderStackManager } from '@shopify/flash-list/dist/recyclerview/RenderStackManager'
import { render } from '@testing-library/react-native'
import { LongList } from './LongList'

jest.mock('@shopify/flash-list', () => ({ FlashList: jest.fn(() => null) }))

test('a list that becomes shorter, whatever was in sight, looks for no row that it no longer has', () => {
  render(<LongList data={[]} renderItem={() => null} />)
  const drawn = new RenderStackManager(
    jest.mocked(FlashList).mock.calls[0]?.[0].maxItemsInRecyclePool,
  )
  let seed = 1
  const upTo = (most: number) => {
    seed = (seed * 1_103_515_245 + 12_345) % 2 ** 31
    return Math.floor((seed / 2 ** 31) * (most + 1))
  }

  for (let change = 0; change < 5_000; change += 1) {
    const left = upTo(9)
    const rows = Array.from({ length: 60 }, (_, place) => `${place}`).filter(() => upTo(9) <= left)
    const first = upTo(rows.length - 1)
    const last = Math.min(first + upTo(12), rows.length - 1)
    if (last < 0) continue
    const inSight = new ConsecutiveNumbers(first, last)
    drawn.sync(
      place => rows[place] ?? '',
      () => 'row',
      inSight,
      rows.length,
    )
    const places = Array.from(drawn.getRenderStack().values(), ({ index }) => index)
    expect(Math.max(...places)).toBeLessThan(rows.length)
  }
})
