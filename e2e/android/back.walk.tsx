import type { TestPlayer } from '../controls'
import { device, followLink, goBack, see, seeGone, tap, type, type Wanted } from './phone'
import { bid, control, gameOnBoard, newPlayer } from './service'
import { comeBackAs } from './steps'

/** A step that replaces the content of a page or sheet, and what the back button has to return to. */
type Step = {
  player?: Parameters<typeof newPlayer>[0]
  /** Opens the page or sheet, and fills some of it in. */
  begin: (player: TestPlayer) => Promise<unknown>
  enter: Wanted[]
  step: Wanted
  kept: Wanted
  typed?: string
}

async function fillTicket(player: TestPlayer) {
  const { game, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await comeBackAs(player, board)
  await tap(/ to win at 40 cents$/)
  for (const key of ['Amount 0 dollars', '1', '2', 'Done']) await tap(key)
}

async function openWallet(player: TestPlayer) {
  const methods = ['card', 'crypto']
  await control('/payments', { player_id: player.player_id, pin: '2468', methods })
  await comeBackAs(player, '/wallet')
}

const STEPS: Record<string, Step> = {
  'the keypad of an order ticket': {
    begin: fillTicket,
    enter: ['Amount 12 dollars'],
    step: 'Done',
    kept: 'Amount 12 dollars',
  },
  'the search for an opponent in an order ticket': {
    begin: fillTicket,
    enter: [/^Order type: /, 'Head-to-head'],
    step: 'Challenge a player',
    kept: 'Amount 12 dollars',
  },
  'the address form inside the card form': {
    begin: async player => {
      await openWallet(player)
      await tap('Add')
      await tap(/^Credit \/ Debit Card/)
      await type('Card number', '4111')
    },
    enter: ['Change'],
    step: 'Street address',
    kept: 'Card number',
    typed: '4111',
  },
  'the address form inside the deposit form': {
    begin: async player => {
      await openWallet(player)
      await tap('Deposit')
      await type('Amount', '77')
    },
    enter: [/^Billing address/, 'Add an address'],
    step: 'Street',
    kept: 'Amount',
    typed: '77',
  },
  'the address step before linking a first bank': {
    player: { verified: false },
    begin: async player => {
      await control('/payments', { player_id: player.player_id, pin: '2468' })
      await comeBackAs(player, '/portfolio')
      await followLink('quorvex://wallet')
    },
    enter: ['Link a bank account'],
    step: 'Back',
    kept: 'Link a bank account',
  },
}

test.each(Object.entries(STEPS))(
  'the back button closes only %s',
  async (_name, { player, begin, enter, step, kept, typed }) => {
    device.location = 'granted'
    await begin(await newPlayer({ cash: 100, ...player }))
    for (const _time of ['once', 'again']) {
      for (const way of enter) await tap(way)
      await see(step)
      await goBack()
      await seeGone(step)
      const { view } = await see(kept)
      if (typed) expect(view.props.value).toBe(typed)
    }
    await goBack()
    await seeGone(kept)
  },
)
