/*
 * Checks that `LongList` copes with rows that are replaced or removed. The first two tests render
 * the real list and rerender it with other data. The last renders it only to read the recycling
 * limit it passes on, then drives the library's render stack directly through thousands of random
 * lengths and visible ranges.
 */
import { FlashList } from '@shopify/flash-list'
import { ConsecutiveNumbers } from '@shopify/flash-list/dist/recyclerview/helpers/ConsecutiveNumbers'
import { RenderStackManager } from '@shopify/flash-list/dist/recyclerview/RenderStackManager'
import { act, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { Text } from 'react-native'
import { LongList } from './LongList'

const list = (rows: string[]) => (
  <LongList data={rows} keyExtractor={row => row} renderItem={({ item }) => <Team name={item} />} />
)

/** Shows the name that it was first rendered with. */
function Team({ name }: { name: string }) {
  // State ignores later values of `name`, so a component reused without a new key would still show
  // "Comets" after the change to "Owls".
  const [initialName] = useState(name)
  return <Text>{initialName}</Text>
}

test('a row doesn’t inherit the state of the row that it replaces', () => {
  const { rerender } = render(list(['Comets']))
  rerender(list(['Owls']))
  expect(screen.getByText('Owls')).toBeTruthy()
})

test('a row can report its size after the list has become shorter', () => {
  const { rerender } = render(list(['Comets', 'Kites', 'Owls']))
  // Climbs from the text to the nearest ancestor that listens for its layout.
  let row = screen.getByText('Owls').parent
  while (row && !row.props.onLayout) row = row.parent
  // Taken while there are three rows, so this handler belongs to index 2, which the shorter list
  // doesn't have.
  const reportSize = row?.props.onLayout
  rerender(list(['Owls']))
  act(() => reportSize({ nativeEvent: { layout: { width: 400, height: 120 } } }))
  expect(screen.getByText('Owls')).toBeTruthy()
})

test('a list that has become shorter renders no rows that don’t exist any more', () => {
  render(list([]))
  const renderStack = new RenderStackManager(
    screen.UNSAFE_getByType(FlashList).props.maxItemsInRecyclePool,
  )
  // The fixed seed gives the same sequence in each run, so a failure can be repeated.
  let seed = 1
  const randomUpTo = (max: number) => {
    seed = (seed * 1_103_515_245 + 12_345) % 2 ** 31
    return Math.floor((seed / 2 ** 31) * (max + 1))
  }

  for (let change = 0; change < 5_000; change += 1) {
    // A row stays if its own draw from 0 to 9 is at most `left`: 9 keeps all 60 rows, 0 keeps
    // about 6.
    const left = randomUpTo(9)
    const rows = Array.from({ length: 60 }, (_, index) => `${index}`).filter(
      () => randomUpTo(9) <= left,
    )
    // Without rows, `first` is 0 but `last` becomes -1, and the round is skipped.
    const first = randomUpTo(rows.length - 1)
    const last = Math.min(first + randomUpTo(12), rows.length - 1)
    if (last < 0) continue
    const visibleRange = new ConsecutiveNumbers(first, last)
    renderStack.sync(
      index => rows[index] ?? '',
      () => 'row',
      visibleRange,
      rows.length,
    )
    const indexes = Array.from(renderStack.getRenderStack().values(), ({ index }) => index)
    expect(Math.max(...indexes)).toBeLessThan(rows.length)
  }
})
