/*
 * Follows contests through the requests that the app sends: creating a draft, opening it,
 * inviting, joining and leaving. Each test has its own service. Players act through their own
 * signed-in requests, while the control routes and the world's clock set up games and move time
 * on. Contests are made either with the app's create request, which leaves a draft, or with
 * newContest, which gives the test a contest to act on at once. Refusals are told apart by status:
 * 404 for what a player can't see or doesn't own, 409 for what the contest's rules or state
 * forbid.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { contestTesting } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

const { newPlayer, newContest } = contestTesting(() => service)

const HOUR = 3_600_000

/** The request that the app sends to create a contest. */
const draft = (more: object = {}) => ({
  engagement_type: 'competition',
  title: 'Derby night',
  market_type: 'FREE',
  buy_in: 0,
  max_players: 10,
  scoring_mode: 'wins',
  required_picks: 1,
  scheduled_datetime: new Date(Date.now() + HOUR).toISOString(),
  ...more,
})

test('a contest is created in steps, and each step can be repeated', async () => {
  const [organiser, guest] = [await newPlayer(), await newPlayer()]
  const code = { invite_only: true, competition_code: 'DERBY' }
  await organiser.send('/engagements/create', draft(code))
  // Assume that the response was lost. The abandoned draft must not keep the code.
  expect((await organiser.send('/engagements/code/derby/available')).body.available).toBe(true)
  // The exemption for an abandoned draft holds only for its own organiser. For the guest the code
  // is still taken.
  expect((await guest.send('/engagements/create', draft(code))).status).toBe(409)
  // Claims the code from the organiser's first draft, which gets a random one in exchange.
  const created = await organiser.send('/engagements/create', draft({ ...code, title: 'Derby' }))
  const { engagement_key } = created.body
  const path = `/engagements/entry/${encodeURIComponent(engagement_key)}`
  // The guest can't see the contest while it is a draft.
  expect((await guest.send(path)).status).toBe(404)

  const { outcomes } = (await service.call('/control/games', { body: {} })).body
  const contracts = outcomes.slice(0, 2)
  // The second round repeats both requests. Contracts that the contest has already are skipped,
  // and opening an open contest has to succeed again.
  for (const _attempt of [1, 2]) {
    const answers = [
      await organiser.send('/engagements/competition/contest', { engagement_key, contracts }),
      await organiser.send('/engagements/activate', { engagement_key }),
    ]
    expect(answers.map(({ status }) => status)).toEqual([200, 200])
  }
  // Using the code also gives the guest lasting access. Without it, the request by key below would
  // find nothing, since the contest is invite-only.
  expect((await guest.send('/engagements/code/Derby')).body.engagement).toMatchObject({
    engagement_key,
  })
  const { engagement, detail } = (await guest.send(path)).body
  expect(engagement).toMatchObject({ status: 'open', title: 'Derby', capacity: 10 })
  // Still two contracts and not four, so the repeated request added no duplicates.
  expect(detail.contracts).toHaveLength(2)

  const change = { engagement_key, title: 'Mine now' }
  // The guest can see the contest by now, so the refusal is a 409 and no longer a 404.
  expect((await guest.send('/engagements/update', change)).status).toBe(409)
  expect((await organiser.send('/engagements/update', change)).status).toBe(200)
  // Moves just past the scheduled time, which draft() sets an hour ahead. The contest locks
  // without a request from anybody.
  service.world.clock.advance(HOUR + 1)
  // Sent without a token: the code of a locked contest still works, also for a visitor.
  const later = await service.call('/competitions/v2/engagements/code/derby')
  expect(later.body.engagement).toMatchObject({ status: 'locked', title: 'Mine now' })
})

test('a draft is listed among its organiser’s contests until it is too late to open it', async () => {
  const organiser = await newPlayer()
  const { outcomes: contracts } = (await service.call('/control/games', { body: {} })).body
  const scheduled_datetime = new Date(Date.now() + 60_000).toISOString()
  const created = await organiser.send('/engagements/create', draft({ scheduled_datetime }))
  const { engagement_key } = created.body
  // The contest gets its contracts but is never activated, so it remains a draft throughout.
  await organiser.send('/engagements/competition/contest', { engagement_key, contracts })
  const own = async () => (await organiser.send('/engagements/me')).body.engagements
  expect(await own()).toMatchObject([{ engagement_key }])
  // One millisecond more than the minute that was left.
  service.world.clock.advance(60_001)
  expect(await own()).toEqual([])
})

test('accepting an invitation joins a free contest, but not one that costs money', async () => {
  const [organiser, guest] = [await newPlayer(), await newPlayer()]
  // The second value is the status of the guest's entry after accepting. Undefined means that
  // there is no entry.
  for (const [buy_in, status] of [
    [0, 'active'],
    [15, undefined],
  ] as const) {
    const given = { player_id: organiser.player_id, buy_in, invite_only: true }
    const { engagement_key, read } = await newContest('competition', given)
    const invitation = { engagement_key, player_ids: [guest.player_id], message: 'Come play!' }
    await organiser.send('/engagements/invite', invitation)
    // The guest has been invited and can see the contest, but is refused when sending the same
    // invitation.
    expect((await guest.send('/engagements/invite', invitation)).status).toBe(409)
    const { invites } = (await guest.send('/engagements/invites')).body
    // An array has to match in length too, so in the second round the accepted invitation to the
    // first contest must be gone.
    expect(invites).toMatchObject([{ message: 'Come play!', engagement: { engagement_key } }])
    const [{ engagement_invite_id }] = invites
    const answer = { engagement_invite_id, action: 'accept' }
    // Only the invited player can answer. This comes before the guest's answer, while the
    // invitation is certain to exist.
    expect((await organiser.send('/engagements/invite/respond', answer)).status).toBe(404)
    expect((await guest.send('/engagements/invite/respond', answer)).status).toBe(200)
    // Accepting an invitation to the paid contest makes it readable, but the guest has no entry
    // until joining separately.
    expect((await read(guest.token)).engagement.my_entry?.status).toBe(status)
  }
  // Both contests are listed, including the one that the guest hasn't joined.
  expect((await guest.send('/engagements/me')).body.engagements).toHaveLength(2)
  // The buy-in of 15 wasn't taken, so the cash is still the 100 that a new player has.
  expect(guest.cash()).toBe(100)
})

test('joining a contest removes the invitation, and leaving removes it from the player’s contests', async () => {
  const [organiser, guest] = [await newPlayer(), await newPlayer()]
  const { engagement_key } = await newContest('competition', { player_id: organiser.player_id })
  await organiser.send('/engagements/invite', { engagement_key, player_ids: [guest.player_id] })
  // Joins directly instead of answering the invitation, which has to disappear all the same.
  await guest.send('/engagements/join', { engagement_key })
  expect((await guest.send('/engagements/invites')).body.invites).toEqual([])
  await guest.send('/engagements/leave', { engagement_key })
  // Leaving must not bring the old invitation back.
  expect((await guest.send('/engagements/invites')).body.invites).toEqual([])
  expect((await guest.send('/engagements/me')).body.engagements).toEqual([])
})

test('after entries have closed, invitations can be neither sent nor accepted', async () => {
  const [organiser, guest, late] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const given = { player_id: organiser.player_id, buy_in: 15 }
  const { engagement_key, move } = await newContest('competition', given)
  const invite = async ({ player_id }: typeof guest) =>
    (await organiser.send('/engagements/invite', { engagement_key, player_ids: [player_id] }))
      .status
  // Sent while entries are open, so that there is an invitation left to accept after the lock.
  expect(await invite(guest)).toBe(200)
  const [{ engagement_invite_id }] = (await guest.send('/engagements/invites')).body.invites
  await move('lock')
  // Uses a third player, because a refusal for the guest could also come from the earlier
  // invitation.
  expect(await invite(late)).toBe(409)
  const accepted = { engagement_invite_id, action: 'accept' }
  expect((await guest.send('/engagements/invite/respond', accepted)).status).toBe(409)
})

test('a player who leaves an open contest is refunded to the balances that paid the buy-in', async () => {
  const player = await newPlayer({ promo: 30 })
  const { engagement_key } = await newContest('competition', { buy_in: 25 })
  const promo = async () => {
    const balance = await service.call('/players/v1/players/player/balance/me', player)
    return Number(balance.body.player_balance.promo_balance)
  }
  await player.send('/engagements/join', { engagement_key, options: { promo_balance: true } })
  // The promotional balance covers the whole buy-in: 30 − 25 leaves 5, and the cash isn't touched.
  expect([player.cash(), await promo()]).toEqual([100, 5])
  await player.send('/engagements/leave', { engagement_key })
  // The 25 go back to where they came from, 5 + 25 = 30. A refund in cash would show 125 and 5
  // instead.
  expect([player.cash(), await promo()]).toEqual([100, 30])
  const lost = await player.send('/engagements/join', { engagement_key: 'competition:0' })
  expect(lost).toMatchObject({ status: 404, body: { message: 'There is no such contest.' } })
})

test('nobody can be invited to a draft', async () => {
  const [organiser, guest] = [await newPlayer(), await newPlayer()]
  const { engagement_key } = (await organiser.send('/engagements/create', draft())).body
  const invitation = { engagement_key, player_ids: [guest.player_id] }
  // The organiser can see the draft, so the 409 is about its status and not about access.
  expect((await organiser.send('/engagements/invite', invitation)).status).toBe(409)
})
