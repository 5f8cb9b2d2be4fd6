/*
 * Checks for each kind of contest that an anonymous player's id reaches neither another player nor
 * a visitor, while the player still sees it. Each case sets the privacy rule, creates a contest,
 * records the pushes and then lets the player act. The contest page, the leaderboard and the
 * pushes are then compared as one text per viewer.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import type { Frame, Push } from '@quorvex/service/world'
import { contestTesting, type TestPlayer } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/**
 * Takes a function because `service` is replaced before each test and isn't set yet when this line
 * runs.
 */
const { newPlayer, newContest } = contestTesting(() => service)

type Contest = Awaited<ReturnType<typeof newContest>>

const joined = (player: TestPlayer, { engagement_key }: Contest) =>
  player.send('/engagements/join', { engagement_key, options: { escrow_amount: 20 } })

/** For each kind of contest, an action that makes the player visible to others. */
const PLAYS: Record<string, (player: TestPlayer, contest: Contest) => Promise<{ status: number }>> =
  {
    competition: joined,
    bracket: joined,
    poll: joined,
    // Joining isn't enough here: the contest is started first, and then the player bids on its
    // first item.
    calcutta: async (player, contest) => {
      await joined(player, contest)
      await contest.move('start')
      const [{ calcutta_auction_item_id }] = (await contest.read()).detail.items
      return player.send('/engagements/calcutta/bid', { calcutta_auction_item_id, amount: 5 })
    },
    squares: async (player, { engagement_key, read }) => {
      const [{ square_v2_id }] = (await read()).detail.squares
      const player_squares = [{ square_v2_id, amount: 5 }]
      return player.send('/engagements/squares/buy', { engagement_key, player_squares })
    },
    // The stake endpoint takes the contest's `engagement_id` as its `flash_market_id`.
    flash: async (player, { engagement_id: flash_market_id, read }) => {
      const [{ flash_market_outcome_id }] = (await read()).detail.outcomes
      const body = { flash_market_id, flash_market_outcome_id, stake: 5 }
      return service.call('/markets/v2/flash/stake', { token: player.token, body })
    },
  }

test.each(Object.entries(PLAYS))('a %s contest hides its anonymous players', async (type, play) => {
  const [ann, ben] = [await newPlayer({ practice: 100 }), await newPlayer()]
  // Names no contest, so the rule covers the whole type and already applies to the contest created
  // next.
  await service.call('/competitions/v2/engagements/privacy', {
    method: 'PUT',
    token: ann.token,
    body: { engagement_type: type, anonymous: true },
  })
  const contest = await newContest(type)
  const frames: ((viewer?: string) => Frame | undefined)[] = []
  // Set before the player acts, so that the pushes of that action are caught. Frames that are
  // functions depend on the viewer, so they are kept and called later for each one.
  service.world.outbox.deliver = (push: Push) => {
    if (!('room' in push)) return
    const { frame } = push
    frames.push(typeof frame === 'function' ? frame : () => frame)
  }
  expect((await play(ann, contest)).status).toBe(200)

  const seenBy = async (viewer?: TestPlayer) => {
    const rows = `/competitions/v2/engagements/leaderboard/${contest.path}`
    const { body } = await service.call(rows, { token: viewer?.token })
    const pushes = frames.map(frame => frame(viewer?.player_id))
    return JSON.stringify([await contest.read(viewer?.token), body, pushes])
  }
  for (const other of [ben, undefined]) {
    const seen = await seenBy(other)
    // Shows that the player appears at all. Otherwise the next check would also pass on empty
    // pages.
    expect(seen).toContain('"anon:')
    // The quotes make this match the id only as a complete JSON string.
    expect(seen).not.toContain(`"${ann.player_id}"`)
  }
  const own = await seenBy(ann)
  expect(own).toContain(`"${ann.player_id}"`)
  expect(own).not.toContain('"anon:')
})
