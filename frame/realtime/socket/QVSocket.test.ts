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
    moveApp = listener
    return { remove: () => undefined }
  })
  FakeWebSocket.install()
  socket = new QVSocket()
  socket.connect()
})
afterEach(() => socket.destroy())

const signIn = (player_id: string, access_token = `token-${player_id}`) =>
  socket.updateAuth({ access_token, device_id: 'install', player_id })
const signOut = () => socket.updateAuth({ device_id: 'install' })

test('a service that is down is tried after 1, 2, 4, 8, 16 and 16 seconds', () => {
  for (const wait of [1_000, 2_000, 4_000, 8_000, 16_000, 16_000]) {
    const tries = FakeWebSocket.opened.length
    FakeWebSocket.latest.drop()
    jest.advanceTimersByTime(wait - 1)
    expect(FakeWebSocket.opened).toHaveLength(tries)
    jest.advanceTimersByTime(1)
    expect(FakeWebSocket.opened).toHaveLength(tries + 1)
  }
})

test('a connection beats every 15 seconds, and one that stays silent for 5 is replaced', () => {
  const first = FakeWebSocket.latest
  first.accept()
  first.push({ type: 'PONG' })
  jest.advanceTimersByTime(15_000)
  expect(first.received.map(({ type }) => type)).toEqual(['PING', 'PING'])

  jest.advanceTimersByTime(4_999)
  expect(first.isClosed).toBe(false)
  jest.advanceTimersByTime(1)
  expect(first.isClosed).toBe(true)
  jest.advanceTimersByTime(1_000)
  expect(FakeWebSocket.opened).toHaveLength(2)
})

test('a connection that nobody answers is given up, and disturbs nothing when it opens after all', () => {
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
  expect(second.news()).toEqual(['JOIN_PRICES a'])
  second.push({ type: 'PONG' })
  first.drop()
  jest.advanceTimersByTime(14_000)
  expect(FakeWebSocket.latest).toBe(second)
  expect(second.isClosed).toBe(false)
})

test('a connection that someone asks for during a wait is the only one', () => {
  FakeWebSocket.latest.drop()
  socket.connect()
  expect(FakeWebSocket.opened).toHaveLength(2)
  FakeWebSocket.latest.accept()
  jest.advanceTimersByTime(4_000)
  expect(FakeWebSocket.opened).toHaveLength(2)
})

test('the connection rests in the background and comes back with its rooms and its player', () => {
  const onOpen = jest.fn()
  socket.onOpen(onOpen)
  signIn('7')
  socket.joinPrices(['b', 'a'])
  socket.join('game', '5')
  FakeWebSocket.latest.accept()
  const joins = ['JOIN_PRICES b,a', 'JOIN_CONTEST 5', 'AUTHENTICATE token-7']
  expect(FakeWebSocket.latest.news()).toEqual(joins)
  expect(onOpen).toHaveBeenCalledTimes(1)

  moveApp('background')
  expect(FakeWebSocket.latest.isClosed).toBe(true)
  jest.advanceTimersByTime(60_000)
  expect(FakeWebSocket.opened).toHaveLength(1)

  moveApp('active')
  FakeWebSocket.latest.accept()
  expect(FakeWebSocket.latest.news()).toEqual(joins)
  expect(onOpen).toHaveBeenCalledTimes(2)
})

test('a room is left when its last holder goes, also while the connection is away', () => {
  const service = FakeWebSocket.latest
  service.accept()
  socket.join('game', '5')
  socket.join('game', '5')
  socket.leave('game', '5')
  expect(service.news()).toEqual(['JOIN_CONTEST 5', 'JOIN_CONTEST 5'])
  socket.leave('game', '5')
  socket.leave('game', '5')
  expect(service.news()).toEqual(['LEAVE_CONTEST 5'])

  socket.join('orderbook', 'x')
  service.drop()
  socket.leave('orderbook', 'x')
  jest.advanceTimersByTime(1_000)
  FakeWebSocket.latest.accept()
  expect(FakeWebSocket.latest.news()).toEqual([])
})

test('an empty price list leaves the room, once', () => {
  FakeWebSocket.latest.accept()
  socket.joinPrices([])
  socket.joinPrices(['a'])
  socket.joinPrices([])
  socket.joinPrices([])
  expect(FakeWebSocket.latest.news()).toEqual(['JOIN_PRICES a', 'LEAVE_PRICES'])
})

test('a renewed token authenticates the same connection again', () => {
  signIn('7')
  FakeWebSocket.latest.accept()
  signIn('7', 'renewed')
  expect(FakeWebSocket.latest.news()).toEqual(['AUTHENTICATE token-7', 'AUTHENTICATE renewed'])
  expect(FakeWebSocket.opened).toHaveLength(1)
})

test.each([
  ['signs out', signOut, []],
  ['gives way to another', () => signIn('8'), ['AUTHENTICATE token-8']],
])('when a player %s, their pushes end with their connection', (_what, change, expected) => {
  const onBalance = jest.fn()
  socket.on('balance', onBalance)
  signIn('7')
  const first = FakeWebSocket.latest
  first.accept()
  change()

  first.push({ type: 'V2_BALANCE_UPDATE', cash: 1 })
  expect(onBalance).not.toHaveBeenCalled()
  expect(first.isClosed).toBe(true)
  expect(FakeWebSocket.opened).toHaveLength(2)
  FakeWebSocket.latest.accept()
  expect(FakeWebSocket.latest.news()).toEqual(expected)
})

test('only an accepted token registers the player', () => {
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

test('a message that nobody can use does not stop those after it', () => {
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
