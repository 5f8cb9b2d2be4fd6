/*
 * Checks that a price change in one market leaves the other market's block alone. The block
 * components are mocked, so what is tested is how MarketSections compares props between two
 * renders.
 */
import type { BoardCell } from '@quorvex/exchange/games'
import { ThemeProvider } from '@quorvex/ui'
import { render } from '@testing-library/react-native'
import { MarketSections } from './MarketSections'
import type { VisibleSection } from './visibleSections'

/**
 * Jest lifts jest.mock calls above the imports and lets their factories refer to outer variables
 * whose names start with "mock".
 */
const mockRender = jest.fn()
jest.mock('../blocks/MarketBlock', () => ({
  MarketBlock: ({ description }: { description: string }) => mockRender(description),
}))
jest.mock('../blocks/OutrightBlock', () => ({ OutrightBlock: () => null }))
jest.mock('./athletes/PlayerMarketBlock', () => ({ PlayerMarketBlock: () => null }))

/**
 * Each call builds new objects throughout, so comparing entries by identity would find both
 * markets changed.
 */
function sections(winnerPrice: number): VisibleSection[] {
  const cell = (price: number): BoardCell => ({
    label: '',
    price,
    available: 10,
    orderContextHash: 'team:1:2:away:team:7:0',
    liquid: true,
    title: 'Harbor Kites',
    side: 'away',
    requiresLine: false,
  })
  const entries = [
    { marketId: '1', label: 'Winner', kind: 'plain' as const, cells: [cell(winnerPrice)] },
    { marketId: '2', label: 'Total', kind: 'plain' as const, cells: [cell(0.5)] },
  ]
  return [{ key: 'game', title: 'Game', entries }]
}

test('a push re-renders only the market whose price has changed', () => {
  // Shared by both pages, because functions are compared by identity: a new one per page would
  // re-render both markets.
  const onSelect = jest.fn()
  const page = (price: number) => (
    <MarketSections
      sections={sections(price)}
      contest={{ contest_id: '1', contest_type: 'team' }}
      participants={[{ id: 7, name: 'Harbor Kites' }]}
      teams={[]}
      closed={false}
      isSearching={false}
      onSelect={onSelect}
    />
  )
  const screen = render(page(0.4), { wrapper: ThemeProvider })
  // Forgets the calls of the first render, which drew both markets.
  mockRender.mockClear()

  screen.rerender(page(0.41))
  expect(mockRender.mock.calls).toEqual([['Winner']])
})
