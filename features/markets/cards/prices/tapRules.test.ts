import type { BoardCell } from '@quorvex/exchange/games'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { selectionOf } from '../selection'
import { tapBlocker } from './tapRules'

function cell(orderContextHash: string, available: number): BoardCell {
  return {
    label: '',
    price: 0.5,
    available,
    orderContextHash,
    liquid: available > 0,
    title: 'Harbor Kites to win',
    side: 'away',
    requiresLine: false,
  }
}

const CONTEST = { marketDescription: 'Moneyline', contestTitle: 'Kites @ Owls' }
const offered = cell('offered', 20)
const unpriced = cell('unpriced', 0)
const inSlip = (picked: BoardCell, action?: 'sell'): SlipSelection => ({
  ...selectionOf(picked, CONTEST),
  action,
})

test.each([
  ['nothing, with real money', unpriced, [], false, undefined],
  ['nothing, with practice coins', unpriced, [], true, 'practice'],
  ['an offer, beside another', offered, [inSlip(cell('other', 5))], false, undefined],
  ['an offer, beside an outcome without one', offered, [inSlip(unpriced)], false, 'slip'],
  ['no offer, beside one with', unpriced, [inSlip(offered)], false, 'slip'],
  ['the selected cell itself', unpriced, [inSlip(unpriced)], false, undefined],
  ['an outcome that is being sold', unpriced, [inSlip(unpriced, 'sell')], false, 'slip'],
  ['both rules', unpriced, [inSlip(offered)], true, 'practice'],
] as const)('A cell with %s', (_case, tapped, selections, isPractice, blocker) => {
  expect(tapBlocker(tapped, [...selections], isPractice)).toBe(blocker)
})
