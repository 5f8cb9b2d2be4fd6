import { APIOverrides } from '@quorvex/api'
import { AppState, type NativeEventSubscription } from 'react-native'
import { openSocket, type Socket } from './openSocket'
import type { SocketMessage } from './pushes'
import { readMessage } from './readMessage'

const HEARTBEAT_MS = 15_000
/** A connection that hasn't responded to a PING by then is dead, although it still looks open. */
const PONG_WAIT_MS = 5_000
/** Browsers themselves wait for minutes before they give up connecting. */
const OPEN_WAIT_MS = 15_000
const FIRST_WAIT_MS = 1_000
const LONGEST_WAIT_MS = 16_000

type ConnectionEvents = {
  onOpen: () => void
  onMessage: (message: SocketMessage) => void
  onClose: () => void
}

/**
 * Keeps a socket connected to the service. It reconnects after a lost connection, and closes
 * while the app is in the background.
 */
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

  /** Connects, unless the socket is already connected or connecting. */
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

  /** Drops the message if the socket isn't connected. */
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
      // Ignore a message that can't be parsed or handled, so that the ones after it are still processed.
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
