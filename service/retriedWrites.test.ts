/*
 * Sends each write in a table three times over a real HTTP connection, loses the first two
 * responses, and checks that the third succeeds and that the write was done once. Each table entry
 * is a function that brings a new player into the state its write needs, then returns the request
 * and sometimes a counter. The entries use the shared `service`, which is replaced before each
 * test. They run before the fault is set, so no setup call loses its response.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { contestsIn } from './contests/core/state'
import { contestTesting, type TestPlayer } from './contests/testing'

let service: TestService
let origin: string
// A fresh service for each test gives the counters a known start. Port 0 makes the system pick a
// free port. `fetch` needs this real listener, because a lost response has to show up as a broken
// connection.
beforeEach(async () => {
  service = await openService()
  origin = await service.app.listen({ port: 0, host: '127.0.0.1' })
})
afterEach(() => service.close())

/**
 * The helpers take a function, because `service` is still undefined when this line runs and
 * changes before each test.
 */
const { newPlayer, newContest } = contestTesting(() => service)

const CONTESTS = '/competitions/v2'
const SOCIAL = '/social/v2/social'

/** A write that a player sends, and a function that counts how many times it was done. */
type RetriedWrite = {
  url: string
  body?: object
  method?: 'POST' | 'PUT' | 'DELETE'
  /**
   * Left out where a second processing would fail by itself. The 200 on the last attempt is then
   * the whole check.
   */
  count?: () => Promise<number>
}

/**
 * The inner function reads the cash only when it is called, after all attempts. From a start of
 * 100, one payment of 10 leaves 90 and gives 1, while a second would leave 80 and give 2.
 */
const countEntryFees = (player: TestPlayer) => async () => (100 - player.cash()) / 10

/**
 * Each function sets up what its write needs. Processed a second time, these
 * writes would fail or be done twice.
 */
const RETRIED_WRITES: Record<string, (me: TestPlayer) => Promise<RetriedWrite>> = {
  'joining a contest': async me => {
    const { engagement_key } = await newContest('competition', { buy_in: 10 })
    return {
      url: `${CONTESTS}/engagements/join`,
      body: { engagement_key },
      count: countEntryFees(me),
    }
  },
  'leaving a contest': async me => {
    const { engagement_key } = await newContest('competition', { players: [me.player_id] })
    return { url: `${CONTESTS}/engagements/leave`, body: { engagement_key } }
  },
  'answering a trivia question': async me => {
    const questions = [{ prompt: 'How many?', input_type: 'number', answer: '100' }]
    const { read } = await newContest('poll', { players: [me.player_id], questions })
    const [{ poll_question_v2_id: question_id }] = (await read(me.token)).detail.questions
    await me.send('/polls/question/serve', { question_id })
    return { url: `${CONTESTS}/polls/answer`, body: { question_id, input_value: '100' } }
  },
  'withdrawing a bid': async me => {
    const board = await newContest('squares', { auction_type: 'silent' })
    const { engagement_key } = board
    const [{ square_v2_id }] = (await board.read()).detail.squares
    const bids = [{ square_v2_id, amount: 5 }]
    await me.send('/engagements/squares/bid', { engagement_key, bids })
    // The board is read again with the player's token to learn the id of the bid just placed.
    const [{ squares_bid_v2_id }] = (await board.read(me.token)).detail.my_bids
    const url = `${CONTESTS}/engagements/squares/bid/withdraw`
    return { url, body: { engagement_key, squares_bid_v2_id } }
  },
  'withdrawing a bracket': async me => {
    const { engagement_id: competition_id, path } = await newContest('bracket')
    await me.send('/brackets/enter', { competition_id })
    const [{ entry_id }] = (await me.send(`/engagements/entry/${path}`)).body.detail.my_entries
    return { url: `${CONTESTS}/brackets/withdraw`, body: { entry_id } }
  },
  'removing a pick': async me => {
    const { engagement_key, path, read } = await newContest('competition', {
      players: [me.player_id],
    })
    const [{ order_context_hash }] = (await read()).detail.contracts
    await me.send('/engagements/competition/pick', { engagement_key, order_context_hash })
    const { picks } = (await me.send(`/engagements/competition/picks/${path}`)).body
    const [{ competition_pick_id }] = picks
    return {
      url: `${CONTESTS}/engagements/competition/pick/remove`,
      body: { competition_pick_id },
    }
  },
  'accepting a challenge': async me => {
    const rival = await newPlayer()
    const { outcomes } = (await service.call('/control/games', { body: {} })).body
    const { order_context_hash } = outcomes[0]
    // `h2h_id` addresses the rival's order to this player, who then finds it among the requested
    // challenges. The amount of 10 matches the step in `countEntryFees`, so that function can
    // count acceptances too.
    const offer = { order_context_hash, price: 0.5, amount: 10, h2h_id: me.player_id }
    await service.call('/control/orders', { body: { player_id: rival.player_id, ...offer } })
    const { token } = me
    const { h2h_challenges } = (await service.call('/markets/v2/orders/h2h/requested', { token }))
      .body
    const { order_id } = h2h_challenges[0]
    return { url: '/markets/v2/orders/h2h/accept', body: { order_id }, count: countEntryFees(me) }
  },
  'writing a comment': async me => {
    const url = `${SOCIAL}/threads/post/player:${me.player_id}`
    const count = async () => (await service.call(url)).body.items.length
    return { url: `${url}/comments`, body: { body: 'Kickoff!' }, count }
  },
  'deleting a comment': async ({ player_id, token }) => {
    const url = `${SOCIAL}/threads/post/player:${player_id}/comments`
    const { comment } = (await service.call(url, { token, body: { body: 'Oops' } })).body
    return { url: `${SOCIAL}/comments/${comment.comment_id}`, method: 'DELETE' }
  },
  'creating a group': async ({ token }) => {
    const count = async () =>
      (await service.call(`${SOCIAL}/groups/me`, { token })).body.groups.length
    return { url: `${SOCIAL}/groups`, body: { name: 'Regulars' }, count }
  },
  'creating a contest': async me => {
    const isOwn = ({ organiser }: { organiser?: string }) => organiser === me.player_id
    const count = async () => [...contestsIn(service.world).byKey.values()].filter(isOwn).length
    const body = { engagement_type: 'competition', title: 'Derby', market_type: 'FREE' }
    return { url: `${CONTESTS}/engagements/create`, body: { ...body, scoring_mode: 'wins' }, count }
  },
  'changing a password': async () => {
    // The current password has to be the one that the test gives to each new player. Once changed,
    // it no longer matches, so a second processing would fail.
    const [password, current_password] = ['Another-26', 'Kickoff-26']
    const body = { password, re_password: password, current_password }
    return { url: '/players/v1/players/player/password/update', body }
  },
  'confirming a phone number': async ({ token }) => {
    const phone = '5559876543'
    const url = '/players/v1/players/player/phone'
    await service.call(`${url}/update`, { token, body: { phone } })
    // The code is read through a control route, and the write sends it in a field named `token`.
    const { code } = (await service.call(`/control/codes?to=${phone}`)).body
    return { url: `${url}/confirm`, body: { token: code } }
  },
}

test.each(Object.entries(RETRIED_WRITES))(
  '%s takes effect only once when the request is retried after a lost response',
  async (_what, prepare) => {
    const me = await newPlayer({ password: 'Kickoff-26' })
    const { url, body, method = 'POST', count } = await prepare(me)
    const send = () =>
      fetch(origin + url, {
        method,
        headers: {
          'x-api-key': 'test',
          distinctid: 'test-install',
          sessionid: 'test-session',
          authorization: `Bearer ${me.token}`,
          ...(body && { 'content-type': 'application/json' }),
        },
        body: JSON.stringify(body),
      })
    // The first retry loses its response too.
    await service.call('/control/faults', { body: { path: url, drop: 'answer', times: 2 } })
    // `fetch` rejects when no response arrives, but not for an error status, so these two lines
    // also prove that the fault took effect.
    await expect(send()).rejects.toThrow()
    await expect(send()).rejects.toThrow()
    const answer = await send()
    expect([answer.status, await answer.json()]).toEqual([200, expect.any(Object)])
    // A count of 0 would mean that the write was never done despite the 200, and 2 that a retry
    // was done again.
    if (count) expect(await count()).toBe(1)
  },
)
