/*
 * Checks which reason, if any, tapBlocker gives for disabling a cell, over combinations of offer,
 * slip contents and practice coins. The slip entries are made with selectionOf, so they carry the
 * hash and the offer of a cell just as a tapped price does.
 */
import type { BoardCell } from '@quorvex/exchange/games'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { selectionOf } from '../selection'
import { tapBlocker } from './tapRules'

/**
 * The liquid flag follows the amount, so a cell meets both conditions of an offer or neither.
 */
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
/**
 * Has the same price of 0.5 as the other cell. What it lacks is an offer.
 */
const unpriced = cell('unpriced', 0)
/**
 * An entry without an action counts as a buy, because isSelected only excludes sales.
 */
const inSlip = (picked: BoardCell, action?: 'sell'): SlipSelection => ({
  ...selectionOf(picked, CONTEST),
  action,
})

test.each([
  ['without an offer is enabled for real money', unpriced, [], false, undefined],
  ['without an offer is disabled for practice coins', unpriced, [], true, 'practice'],
  [
    'with an offer is enabled while the slip contains another one',
    offered,
    [inSlip(cell('other', 5))],
    false,
    undefined,
  ],
  [
    'with an offer is disabled while the slip contains an outcome without one',
    offered,
    [inSlip(unpriced)],
    false,
    'slip',
  ],
  [
    'without an offer is disabled while the slip contains an outcome with one',
    unpriced,
    [inSlip(offered)],
    false,
    'slip',
  ],
  [
    'without an offer stays enabled while it is selected',
    unpriced,
    [inSlip(unpriced)],
    false,
    undefined,
  ],
  [
    'without an offer is disabled while the slip sells its outcome',
    unpriced,
    [inSlip(unpriced, 'sell')],
    false,
    'slip',
  ],
  [
    'that both rules disable gives the practice coins as the reason',
    unpriced,
    [inSlip(offered)],
    true,
    'practice',
  ],
] as const)('a price cell %s', (_case, tapped, selections, isPractice, blocker) => {
  // The copy is needed for the types: "as const" makes the arrays readonly, which the parameter
  // doesn't accept.
  expect(tapBlocker(tapped, [...selections], isPractice)).toBe(blocker)
})
