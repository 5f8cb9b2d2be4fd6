/*
 * Checks that the back button closes one step at a time and keeps what was typed. Each entry in
 * the table describes how to open a page or sheet, how to reach a step inside it, and what must be
 * visible before and after. The single test at the end runs the same sequence for each entry, with
 * a new player.
 */
import type { TestPlayer } from '../controls'
import { device, followLink, goBack, type Matcher, see, seeGone, tap, type } from './phone'
import { bid, control, gameOnBoard, newPlayer } from './service'
import { openAppSignedIn } from './steps'

/** A step that replaces the content of a page or sheet, and what the back button has to return to. */
type Step = {
  /**
   * Details that are merged over the default of 100 in cash.
   */
  player?: Parameters<typeof newPlayer>[0]
  /** Opens the page or sheet, and fills some of it in. */
  open: (player: TestPlayer) => Promise<unknown>
  controlsToStep: Matcher[]
  step: Matcher
  /**
   * Has to disappear with the page or sheet itself, because the test ends by checking that it is
   * gone.
   */
  previous: Matcher
  /**
   * The value that `previous` must still hold. Left out where the matcher contains the amount
   * itself, as in "Amount 12 dollars".
   */
  typed?: string
}

async function fillTicket(player: TestPlayer) {
  const { game, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAppSignedIn(player, board)
  // A bid of 0.6 on the home team leaves the away team at 1 − 0.6, which is 40 cents.
  await tap(/ to win at 40 cents$/)
  for (const key of ['Amount 0 dollars', '1', '2', 'Done']) await tap(key)
}

async function openWallet(player: TestPlayer) {
  const methods = ['card', 'crypto']
  await control('/payments', { player_id: player.player_id, pin: '2468', methods })
  await openAppSignedIn(player, '/wallet')
}

const STEPS: Record<string, Step> = {
  'the keypad of an order ticket': {
    open: fillTicket,
    controlsToStep: ['Amount 12 dollars'],
    step: 'Done',
    previous: 'Amount 12 dollars',
  },
  'the search for an opponent in an order ticket': {
    open: fillTicket,
    controlsToStep: [/^Order type: /, 'Head-to-head'],
    step: 'Challenge a player',
    previous: 'Amount 12 dollars',
  },
  'the address form inside the card form': {
    open: async player => {
      await openWallet(player)
      await tap('Add')
      await tap(/^Credit \/ Debit Card/)
      await type('Card number', '4111')
    },
    controlsToStep: ['Change'],
    step: 'Street address',
    previous: 'Card number',
    typed: '4111',
  },
  'the address form inside the deposit form': {
    open: async player => {
      await openWallet(player)
      await tap('Deposit')
      await type('Amount', '77')
    },
    controlsToStep: [/^Billing address/, 'Add an address'],
    step: 'Street',
    previous: 'Amount',
    typed: '77',
  },
  'the address step before linking a first bank': {
    player: { verified: false },
    open: async player => {
      await control('/payments', { player_id: player.player_id, pin: '2468' })
      await openAppSignedIn(player, '/portfolio')
      // The wallet opens on top of the portfolio, so the last back press has a page to return to.
      await followLink('quorvex://wallet')
    },
    controlsToStep: ['Link a bank account'],
    step: 'Back',
    previous: 'Link a bank account',
  },
}

test.each(Object.entries(STEPS))(
  'the back button closes only %s',
  async (_name, { player, open, controlsToStep, step, previous, typed }) => {
    device.location = 'granted'
    await open(await newPlayer({ cash: 100, ...player }))
    // The second round shows that the step can be opened again after the back button has closed
    // it.
    for (const _time of ['once', 'again']) {
      for (const way of controlsToStep) await tap(way)
      await see(step)
      await goBack()
      await seeGone(step)
      const { view } = await see(previous)
      if (typed) expect(view.props.value).toBe(typed)
    }
    // Only this press may close the page or sheet. If an earlier one had closed it too, `previous`
    // would already have been missing.
    await goBack()
    await seeGone(previous)
  },
)
