/*
 * Connects real clients to a listening server and checks which frames each of them gets, and in
 * which order. Most pushes are put in the world's outbox, which the tests flush themselves. Nobody
 * can wait for a frame that isn't sent, so the tests send PING instead: a client's frames are
 * handled in order, and if the next answer is PONG, nothing else came before it. The same round
 * trip shows that an earlier JOIN or LEAVE has taken effect.
 */
import { openGame, placeOrder } from '@quorvex/service/exchange'
import { openSession, revokeSessions } from '@quorvex/service/players'
import { openService, type TestService } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'
import WebSocket from 'ws'

let service: TestService

beforeEach(async () => {
  service = await openService()
  // Port 0 makes the system choose a free port, which `connect` reads back from the server.
  await service.app.listen({ port: 0, host: '127.0.0.1' })
})
afterEach(() => service.close())

type Frame = { type: string } & Record<string, unknown>

/** Connects to the socket. `next` returns the received frames one at a time, in order. */
async function connect() {
  const { port } = service.app.server.address() as { port: number }
  const socket = new WebSocket(`ws://127.0.0.1:${port}/`)
  // `frames` holds what arrived before anybody asked, and `waiting` holds calls of `next` that
  // came before their frame. At most one of them has entries at a time, which keeps the order.
  const frames: Frame[] = []
  const waiting: ((frame: Frame) => void)[] = []
  socket.on('message', data => {
    const frame = JSON.parse(String(data))
    const taker = waiting.shift()
    if (taker) taker(frame)
    else frames.push(frame)
  })
  await new Promise(resolve => socket.once('open', resolve))
  const next = async () => frames.shift() ?? new Promise<Frame>(taker => waiting.push(taker))
  const send = (type: string, fields: object = {}) =>
    socket.send(JSON.stringify({ type, ...fields }))
  return { socket, send, next }
}

async function connectAs(access_token: string) {
  const connection = await connect()
  connection.send('AUTHENTICATE', { access_token, device_id: 'phone' })
  return { ...connection, answer: await connection.next() }
}

test('a client gets prices when it subscribes, then only those of its watched outcomes', async () => {
  const { world, join } = service
  const { player } = join()
  world.ledger.move('outside', purseOf(player.player_id, 'cash'), 100_00, 'Money to trade with')
  const [away, home] = openGame(world, {}).outcomes.map(outcome => outcome.order_context_hash)
  const offer = (price: number) => {
    placeOrder(world, player.player_id, { order_context_hash: away, price, amount: 10 })
    world.outbox.flush()
  }
  // A bid of 0.4 for one side leaves 0.6 for the other, so a single order changes the prices of
  // both outcomes: `best_bid` of `away` becomes 0.4, and `best_price` of `home` 1 − 0.4 = 0.6.
  offer(0.4)

  const { send, next } = await connect()
  send('JOIN_PRICES', { order_context_hashes: [away, home] })
  expect(await next()).toEqual({
    type: 'V2_PRICES',
    prices: [
      expect.objectContaining({ order_context_hash: away, best_bid: 0.4 }),
      expect.objectContaining({ order_context_hash: home, best_price: 0.6 }),
    ],
  })

  // The new list replaces the old one.
  send('JOIN_PRICES', { order_context_hashes: [home] })
  // Skips the current prices, which are the immediate answer to JOIN_PRICES.
  await next()
  offer(0.45)
  expect(await next()).toEqual({
    type: 'V2_PRICES',
    prices: [expect.objectContaining({ order_context_hash: home, best_price: 0.55 })],
  })

  send('LEAVE_PRICES')
  // Waits until the server has handled LEAVE_PRICES. Otherwise the next offer could still find the
  // subscription.
  send('PING')
  expect(await next()).toEqual({ type: 'PONG' })
  offer(0.5)
  send('PING')
  expect(await next()).toEqual({ type: 'PONG' })
})

test('a push to a room reaches only the connections that joined it', async () => {
  const [here, elsewhere] = [await connect(), await connect()]
  here.send('JOIN_CONTEST', { contest_id: 7 })
  for (const connection of [here, elsewhere]) {
    connection.send('PING')
    await connection.next()
  }
  const room = { room: 'contest:7' as const, frame: { type: 'V2_CONTEST_UPDATE', contest_id: '7' } }
  service.world.outbox.send(room)
  service.world.outbox.flush()
  expect(await here.next()).toEqual(room.frame)
  elsewhere.send('PING')
  expect(await elsewhere.next()).toEqual({ type: 'PONG' })
})

test('a visitor who entered the code of an invite-only board gets its pushes', async () => {
  const { call } = service
  const board = { engagement_type: 'squares', invite_only: true, competition_code: 'DERBY' }
  const { engagement_key } = (await call('/control/contests', { body: board })).body
  await call('/competitions/v2/engagements/code/derby', { device: 'phone' })
  const [visitor, stranger] = [await connect(), await connect()]
  visitor.send('JOIN_BOARD', { engagement_key, device_id: 'phone' })
  // Both can join the room, since the hub checks no access at that point. The push is withheld
  // later, when the frame is made for each connection's install.
  stranger.send('JOIN_BOARD', { engagement_key, device_id: 'another phone' })
  for (const { send, next } of [visitor, stranger]) {
    send('PING')
    await next()
  }
  await call(`/control/contests/${engagement_key}`, { body: { move: 'cancel' } })
  expect(await visitor.next()).toMatchObject({ type: 'V2_SQUARES_UPDATE', status: 'cancelled' })
  stranger.send('PING')
  expect(await stranger.next()).toEqual({ type: 'PONG' })
})

test('a balance is pushed to its player after the portfolio, and before pushes to rooms', async () => {
  const { world, join } = service
  const { player, token } = join()
  const { send, next, answer } = await connectAs(token)
  expect(answer).toEqual({ type: 'V1_SOCKET_AUTHENTICATION', status: 'success' })
  send('JOIN_ORDERBOOK', { order_context_hash: 'a' })
  send('PING')
  await next()

  const purse = purseOf(player.player_id, 'promo')
  // The order here differs from the one expected below: the room's frame goes in first, the
  // player's last. The two gifts lead to a single balance frame: 1000 + 250 = 1250 cents, so
  // `promo` is "12.5".
  world.outbox.send({ room: 'orderbook:a', frame: { type: 'V2_ORDERBOOK_STALE' } })
  world.ledger.move('outside', purse, 1000, 'A gift')
  world.ledger.move('outside', purse, 250, 'Another gift')
  world.outbox.send({ player: player.player_id, frame: { type: 'V2_PORTFOLIO_UPDATE' } })
  world.outbox.flush()
  expect((await next()).type).toBe('V2_PORTFOLIO_UPDATE')
  expect(await next()).toMatchObject({ type: 'V2_BALANCE_UPDATE', cash: 0, promo: '12.5' })
  expect((await next()).type).toBe('V2_ORDERBOOK_STALE')
})

test('private pushes stop when the session ends or the token is invalid', async () => {
  const { world, join } = service
  const { player, token } = join()
  const phone = openSession(world, player, 'phone')
  const connection = await connectAs(phone.access_token)
  // Resolves to PONG if the push was withheld, and to the push itself if it was delivered.
  const tellPlayer = () => {
    world.outbox.send({ player: player.player_id, frame: { type: 'V2_PORTFOLIO_UPDATE' } })
    world.outbox.flush()
    connection.send('PING')
    return connection.next()
  }

  // The connection stays open and isn't told. The hub checks the session again for each private
  // push.
  revokeSessions(world, player.player_id, ({ device_id }) => device_id === 'phone')
  expect((await tellPlayer()).type).toBe('PONG')

  connection.send('AUTHENTICATE', { access_token: token })
  expect(await connection.next()).toMatchObject({ status: 'success' })
  // A failed AUTHENTICATE also undoes the earlier successful one, so the connection belongs to
  // nobody afterwards.
  connection.send('AUTHENTICATE', { access_token: 'stale' })
  expect(await connection.next()).toMatchObject({ status: 'fail', message: expect.any(String) })
  expect((await tellPlayer()).type).toBe('PONG')
})

test('malformed frames are ignored, and the connection still works', async () => {
  const { socket, send, next } = await connect()
  // The first isn't JSON. The others are, but have no text as their `type`.
  for (const frame of ['{', '[]', 'null', '"PING"', '{"type":{}}']) socket.send(frame)
  send('JOIN_PRICES', { order_context_hashes: 'a' })
  send('JOIN_CONTEST')
  // Fails while the frame is read, so there isn't even a "fail" answer, and PONG is still the
  // first frame.
  send('AUTHENTICATE', { access_token: 7 })
  send('PING')
  expect(await next()).toEqual({ type: 'PONG' })
})

test('the controls can drop connections, silence them and refuse to authenticate a player', async () => {
  const { call, join } = service
  const [one, other] = [join(), join()]
  const player_id = one.player.player_id
  const act = (action: string, whose?: string) =>
    call('/control/socket', { body: { action, player_id: whose } })

  await act('refuse', player_id)
  expect((await connectAs(one.token)).answer.status).toBe('fail')
  expect((await connectAs(other.token)).answer.status).toBe('success')

  await act('normal', player_id)
  const connection = await connectAs(one.token)
  await act('mute', player_id)
  connection.send('PING')
  await call('/control/push', { body: { player_id, frame: { type: 'V2_ANYTHING', data: 1 } } })
  expect(await connection.next()).toEqual({ type: 'V2_ANYTHING', data: 1 })

  const frames = (await call('/control/frames')).body
  // Even an unanswered PING is recorded, because the hub reports a frame before it looks at the
  // mode.
  expect(frames.at(-1)).toMatchObject({ player_id, frame: { type: 'PING' } })

  // Listens before the drop, so that the event can't be missed.
  const closed = new Promise(resolve => connection.socket.once('close', resolve))
  await act('drop', player_id)
  await closed
})
