/** Mocks of React Native's own native modules, such as links, dialogs, the app's state and the socket. */
import NodeWebSocket from 'ws'
import { device } from '../device'
import { scrollView } from '../layout'
import { viewOf } from '../views'

/**
 * `requireActual` bypasses any Jest mock of `react-native`, so the replacements below land on the
 * real module's exports.
 */
const { DeviceEventEmitter, NativeModules, ScrollView, View } = jest.requireActual('react-native')
const emit = (event: string, details: object) => DeviceEventEmitter.emit(event, details)
/**
 * `void` drops the new length that `push` returns, so the async mocks resolve to undefined.
 */
const logCall = (entry: string) => void device.log.push(entry)

NativeModules.DeviceEventManager = { invokeDefaultBackPressHandler: () => logCall('left the app') }

// Without its mock, the real Linking code runs and ends in the `IntentAndroid` calls below.
jest.unmock('react-native/Libraries/Linking/Linking')
NativeModules.IntentAndroid = {
  getInitialURL: async () => null,
  openURL: async (url: string) => logCall(`opened ${url}`),
  openSettings: async () => logCall('opened the app’s settings'),
  sendIntent: async (action: string) => logCall(`opened ${action}`),
}

// The player confirms every dialog.
NativeModules.DialogManagerAndroid = {
  getConstants: () => ({ buttonClicked: 'buttonClicked', buttonPositive: -1 }),
  showAlert(
    { message }: { message: string },
    _onError: unknown,
    answer: (action: string, button: number) => void,
  ) {
    // The question is logged before the answer, because `answer` runs the app's button handler at
    // once and that may log entries of its own. The -1 is the `buttonPositive` from
    // `getConstants`.
    logCall(`asked ${message}`)
    answer('buttonClicked', -1)
  },
}

NativeModules.ShareModule = {
  share: async ({ message }: { message: string }) => logCall(`shared ${message}`),
}

NativeModules.Networking.clearCookies = () => logCall('cleared cookies')

jest.unmock('react-native/Libraries/AppState/AppState')
NativeModules.AppState = {
  getConstants: () => ({ initialAppState: 'active' }),
  getCurrentAppState: (callback: (state: object) => void) => callback({ app_state: 'active' }),
}

/**
 * Open and closed sockets by the id that React Native's WebSocket passes to `connect`. The events
 * carry the same id, and `send` and `close` do nothing for an id that isn't in the map.
 */
export const sockets = new Map<number, NodeWebSocket>()
Object.assign(NativeModules.WebSocketModule, {
  connect(url: string, _protocols: unknown, _options: unknown, id: number) {
    const socket = new NodeWebSocket(url)
    sockets.set(id, socket)
    socket.on('open', () => emit('websocketOpen', { id, protocol: '' }))
    socket.on('message', data => emit('websocketMessage', { id, type: 'text', data: `${data}` }))
    socket.on('close', code => emit('websocketClosed', { id, code, reason: '' }))
    // After an error, ws also emits "close", so a failed connection reports `websocketFailed` and
    // then `websocketClosed`.
    socket.on('error', ({ message }) => emit('websocketFailed', { id, message }))
  },
  send: (text: string, id: number) => sockets.get(id)?.send(text),
  close: (code: number, reason: string, id: number) => sockets.get(id)?.close(code, reason),
})
globalThis.WebSocket = jest.requireActual('react-native/Libraries/WebSocket/WebSocket').default

// This is a `function` and not an arrow, because `viewOf` needs the ScrollView instance in `this`.
ScrollView.prototype.scrollTo = function scrollTo(position: object) {
  scrollView(viewOf(this), position)
}

// Tests press controls directly, so the code that measures positions can get any value.
View.prototype.getBoundingClientRect = () => ({ left: 0, right: 0, top: 0, bottom: 0 })
