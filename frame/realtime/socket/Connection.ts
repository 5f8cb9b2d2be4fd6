import { APIOverrides } from '@quorvex/api'
import { AppState, type NativeEventSubscription } from 'react-native'
import { openSocket, type Socket } from './openSocket'
import type { SocketMessage } from './pushes'
import { readMessage } from './readMessage'

const HEARTBEAT_MS = 15_000
/** A connection that hasn't answered by then is dead, though it still looks open. */
const PONG_WAIT_MS = 5_000
/** Browsers wait for minutes until one is open. */
const OPEN_WAIT_MS = 15_000
const FIRST_WAIT_MS = 1_000
const LONGEST_WAIT_MS = 16_000

type ConnectionEvents = {
  onOpen: () => void
  onMessage: (message: SocketMessage) => void
  onClose: () => void
}

/** Keeps one connection to the service: comes back when it is lost, rests in the background. */
export class Connection {
  state: 'disconnected' | 'connecting' | 'connected' = 'disconnected'

  private events: ConnectionEvents
  private socket?: Socket
  private attempts = 0
  private reconnectTimer?: ReturnType<typeof setTimeout>
  private heartbeatTimer?: ReturnType<typeof setInterval>
  private silence?: ReturnType<typeof setTimeout>
  private appState?: NativeEventSubscription

  constructor(events: ConnectionEvents) {
    this.events = events
  }

  /** Connects at once, unless that is done or under way. */
  start() {
    this.appState ??= AppState.addEventListener('change', state => {
      if (state === 'active') {
        this.attempts = 0
        this.open()
      } else {
        this.close()
      }
    })
    this.open()
  }

  stop() {
    this.appState?.remove()
    this.appState = undefined
    this.close()
  }

  replace() {
    this.close()
    this.open()
  }

  /** What can't be sent now is dropped. */
  send(message: SocketMessage) {
    if (this.state === 'connected') this.socket?.send(JSON.stringify(message))
  }

  private open() {
    if (this.state !== 'disconnected') return
    clearTimeout(this.reconnectTimer)
    try {
      this.socket = openSocket(APIOverrides.getEndpoints().WS_SVC_API, {
        onOpen: () => this.welcome(),
        onText: text => this.receive(text),
        onClose: () => this.lose(),
      })
      this.state = 'connecting'
      this.silence = setTimeout(() => this.lose(), OPEN_WAIT_MS)
    } catch {
      this.retryLater()
    }
  }

  private welcome() {
    this.state = 'connected'
    this.attempts = 0
    this.beat()
    this.heartbeatTimer = setInterval(() => this.beat(), HEARTBEAT_MS)
    this.events.onOpen()
  }

  private beat() {
    this.send({ type: 'PING', data: new Date().toISOString() })
    clearTimeout(this.silence)
    this.silence = setTimeout(() => this.lose(), PONG_WAIT_MS)
  }

  private receive(text: string) {
    try {
      const message = readMessage(text)
      if (message.type === 'PONG') clearTimeout(this.silence)
      else this.events.onMessage(message)
    } catch {
      // A message that can't be read or used may not cost us those after it.
    }
  }

  private lose() {
    this.close()
    this.retryLater()
  }

  private close() {
    clearTimeout(this.reconnectTimer)
    clearInterval(this.heartbeatTimer)
    clearTimeout(this.silence)
    this.socket?.close()
    this.socket = undefined
    if (this.state === 'disconnected') return
    this.state = 'disconnected'
    this.events.onClose()
  }

  private retryLater() {
    const wait = Math.min(FIRST_WAIT_MS * 2 ** this.attempts, LONGEST_WAIT_MS)
    this.attempts += 1
    this.reconnectTimer = setTimeout(() => this.open(), wait)
  }
}
