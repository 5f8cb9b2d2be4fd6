/*
 * Tests the socket's reconnects, heartbeat, rooms and authentication through the public methods of
 * `QVSocket`, together with the real `Connection` beneath it. Before each test, a new socket
 * starts connecting to a `FakeWebSocket`, which stays unopened until the test calls `accept`. The
 * test then plays the service by pushing messages or dropping the connection, and moves the fake
 * clock to the limits of the timers. An accepted connection that gets no PONG is given up after 5
 * seconds, so tests that advance further have to push one.
 */
import { AppState, type AppStateStatus } from 'react-native'
import { FakeWebSocket } from './fakeWebSocket'
import { QVSocket } from './QVSocket'

jest.mock('@quorvex/api', () => ({
  readJson: JSON.parse,
  APIOverrides: { getEndpoints: () => ({ WS_SVC_API: 'ws://service' }) },
}))

let socket: QVSocket
let moveApp: (state: AppStateStatus) => void

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'log').mockImplementation(() => undefined)
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    // Keeps the listener that `Connection` registers, so that a test can send the app to the
    // background and back.
    moveApp = listener
    return { remove: () => undefined }
  })
  FakeWebSocket.install()
  socket = new QVSocket()
  socket.connect()
})
afterEach(() => socket.destroy())

/**
 * The same id with another token is a renewal, while another id is a change of player. The socket
 * treats the two differently.
 */
const signIn = (player_id: string, access_token = `token-${player_id}`) =>
  socket.updateAuth({ access_token, device_id: 'install', player_id })
const signOut = () => socket.updateAuth({ device_id: 'install' })

test('the socket tries to reconnect after 1, 2, 4, 8, 16 and 16 seconds', () => {
  // No connection is accepted, so the count of attempts never resets. The sixth wait would be 32
  // seconds, but is capped at 16.
  for (const wait of [1_000, 2_000, 4_000, 8_000, 16_000, 16_000]) {
    const tries = FakeWebSocket.opened.length
    FakeWebSocket.latest.drop()
    jest.advanceTimersByTime(wait - 1)
    expect(FakeWebSocket.opened).toHaveLength(tries)
    jest.advanceTimersByTime(1)
    expect(FakeWebSocket.opened).toHaveLength(tries + 1)
  }
})

test('the socket sends a PING every 15 seconds, and reconnects if it gets no PONG within 5', () => {
  const first = FakeWebSocket.latest
  first.accept()
  // Without this answer, the connection would be closed after 5 seconds, before the second PING is
  // due.
  first.push({ type: 'PONG' })
  jest.advanceTimersByTime(15_000)
  expect(first.received.map(({ type }) => type)).toEqual(['PING', 'PING'])

  jest.advanceTimersByTime(4_999)
  expect(first.isClosed).toBe(false)
  jest.advanceTimersByTime(1)
  expect(first.isClosed).toBe(true)
  // The wait is 1 second again, because the successful opening has reset the attempts.
  jest.advanceTimersByTime(1_000)
  expect(FakeWebSocket.opened).toHaveLength(2)
})

test('a connection that doesn’t open in time is replaced, and ignored if it opens later', () => {
  socket.joinPrices(['a'])
  const first = FakeWebSocket.latest
  jest.advanceTimersByTime(15_000)
  expect(first.isClosed).toBe(true)
  jest.advanceTimersByTime(1_000)
  const second = FakeWebSocket.latest
  expect(second).not.toBe(first)

  first.accept()
  expect(first.received).toEqual([])
  expect(first.isClosed).toBe(true)
  second.accept()
  expect(second.newMessages()).toEqual(['JOIN_PRICES a'])
  second.push({ type: 'PONG' })
  first.drop()
  // 14 seconds exceed the 1 second wait for a reconnect, so one wrongly caused by the old
  // connection would show. They also end before the next PING at 15 seconds.
  jest.advanceTimersByTime(14_000)
  expect(FakeWebSocket.latest).toBe(second)
  expect(second.isClosed).toBe(false)
})

test('connecting during the wait before a reconnect opens only one connection', () => {
  FakeWebSocket.latest.drop()
  socket.connect()
  expect(FakeWebSocket.opened).toHaveLength(2)
  FakeWebSocket.latest.accept()
  // Long enough for the cancelled 1 second timer to have fired, but within the 5 seconds allowed
  // for the PONG.
  jest.advanceTimersByTime(4_000)
  expect(FakeWebSocket.opened).toHaveLength(2)
})

test('the socket closes in the background, and rejoins its rooms and authenticates when the app returns', () => {
  const onOpen = jest.fn()
  socket.onOpen(onOpen)
  signIn('7')
  socket.joinPrices(['b', 'a'])
  socket.join('game', '5')
  FakeWebSocket.latest.accept()
  // Rooms are rejoined in the order in which they were joined, and the token follows. The hashes
  // keep the caller's order, since the socket doesn't sort them.
  const joins = ['JOIN_PRICES b,a', 'JOIN_CONTEST 5', 'AUTHENTICATE token-7']
  expect(FakeWebSocket.latest.newMessages()).toEqual(joins)
  expect(onOpen).toHaveBeenCalledTimes(1)

  moveApp('background')
  expect(FakeWebSocket.latest.isClosed).toBe(true)
  jest.advanceTimersByTime(60_000)
  expect(FakeWebSocket.opened).toHaveLength(1)

  moveApp('active')
  FakeWebSocket.latest.accept()
  expect(FakeWebSocket.latest.newMessages()).toEqual(joins)
  expect(onOpen).toHaveBeenCalledTimes(2)
})

test('the socket leaves a room with the last screen that has joined it, even while disconnected', () => {
  const service = FakeWebSocket.latest
  service.accept()
  socket.join('game', '5')
  socket.join('game', '5')
  socket.leave('game', '5')
  // Both joins are sent, but the first leave only lowers the count from 2 to 1. The second one
  // sends the message, and the third finds no room and does nothing.
  expect(service.newMessages()).toEqual(['JOIN_CONTEST 5', 'JOIN_CONTEST 5'])
  socket.leave('game', '5')
  socket.leave('game', '5')
  expect(service.newMessages()).toEqual(['LEAVE_CONTEST 5'])

  socket.join('orderbook', 'x')
  service.drop()
  // The LEAVE message can't be sent now, but the room is forgotten, so the next connection doesn't
  // join it.
  socket.leave('orderbook', 'x')
  jest.advanceTimersByTime(1_000)
  FakeWebSocket.latest.accept()
  expect(FakeWebSocket.latest.newMessages()).toEqual([])
})

test('an empty list of outcomes leaves the price room once', () => {
  FakeWebSocket.latest.accept()
  socket.joinPrices([])
  socket.joinPrices(['a'])
  socket.joinPrices([])
  socket.joinPrices([])
  expect(FakeWebSocket.latest.newMessages()).toEqual(['JOIN_PRICES a', 'LEAVE_PRICES'])
})

test('a renewed token authenticates the open connection again', () => {
  signIn('7')
  FakeWebSocket.latest.accept()
  signIn('7', 'renewed')
  expect(FakeWebSocket.latest.newMessages()).toEqual([
    'AUTHENTICATE token-7',
    'AUTHENTICATE renewed',
  ])
  expect(FakeWebSocket.opened).toHaveLength(1)
})

test.each([
  ['a sign-out', signOut, []],
  ['another player’s sign-in', () => signIn('8'), ['AUTHENTICATE token-8']],
])(
  'after %s, the last player’s pushes are ignored and the socket reconnects',
  (_what, change, expected) => {
    const onBalance = jest.fn()
    socket.on('balance', onBalance)
    signIn('7')
    const first = FakeWebSocket.latest
    first.accept()
    change()

    first.push({ type: 'V2_BALANCE_UPDATE', cash: 1 })
    expect(onBalance).not.toHaveBeenCalled()
    expect(first.isClosed).toBe(true)
    // The replacement opens at once, without the wait that follows a lost connection. The new
    // credentials are stored before that, so it sends token-8, or nothing after a sign-out.
    expect(FakeWebSocket.opened).toHaveLength(2)
    FakeWebSocket.latest.accept()
    expect(FakeWebSocket.latest.newMessages()).toEqual(expected)
  },
)

test('the player is registered only after the service has accepted the token', () => {
  signIn('7')
  FakeWebSocket.latest.accept()
  const answer = (status: string) =>
    FakeWebSocket.latest.push({ type: 'V1_SOCKET_AUTHENTICATION', status, message: 'Expired' })

  answer('fail')
  expect(socket.isRegistered()).toBe(false)
  answer('success')
  expect(socket.isRegistered()).toBe(true)
  FakeWebSocket.latest.drop()
  expect(socket.isRegistered()).toBe(false)
})

test('an invalid message doesn’t stop the messages after it', () => {
  // Only the first call throws. The second one proves that neither the unreadable text nor the
  // failing listener has stopped the socket.
  const onPrices = jest.fn().mockImplementationOnce(() => {
    throw new Error('Unusable')
  })
  const stop = socket.on('prices', onPrices)
  const service = FakeWebSocket.latest
  service.accept()
  service.onmessage?.({ data: 'no JSON' })
  service.push({ type: 'V2_PRICES' })
  service.push({ type: 'V2_PRICES', prices: [] })
  expect(onPrices).toHaveBeenLastCalledWith({ type: 'V2_PRICES', prices: [] })

  stop()
  service.push({ type: 'V2_PRICES' })
  expect(onPrices).toHaveBeenCalledTimes(2)
})
