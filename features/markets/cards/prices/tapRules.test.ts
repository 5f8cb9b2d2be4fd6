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
const inSlip = (picked: BoardCell): SlipSelection => selectionOf(picked, CONTEST)
const parlay = [inSlip(cell('one', 5)), inSlip(cell('other', 5))]
const unpricedParlay = [inSlip(cell('one', 5)), inSlip(unpriced)]

test.each([
  ['nothing, with real money', unpriced, [], false, undefined],
  ['nothing, with practice coins', unpriced, [], true, 'practice'],
  ['no offer, beside a single outcome', unpriced, [inSlip(offered)], false, undefined],
  ['an offer, beside a parlay', offered, parlay, false, undefined],
  ['an offer, beside a parlay with an unpriced leg', offered, unpricedParlay, false, 'slip'],
  ['no offer, beside a parlay', unpriced, parlay, false, 'slip'],
  ['the selected cell itself', unpriced, unpricedParlay, false, undefined],
  ['both rules', unpriced, parlay, true, 'practice'],
] as const)('A cell with %s', (_case, tapped, selections, isPractice, blocker) => {
  expect(tapBlocker(tapped, [...selections], isPractice)).toBe(blocker)
})
