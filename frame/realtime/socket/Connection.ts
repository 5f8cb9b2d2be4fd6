import { APIOverrides } from '@quorvex/api'
import { AppState, type NativeEventSubscription } from 'react-native'
import { openSocket, type Socket } from './openSocket'
import type { SocketMessage } from './pushes'
import { readMessage } from './readMessage'

const HEARTBEAT_MS = 15_000
/** A connection that doesn't respond to a PING within this time is dead, although it still looks open. */
const PONG_TIMEOUT_MS = 5_000
/** Browsers themselves wait for minutes before they give up connecting. */
const CONNECT_TIMEOUT_MS = 15_000
const FIRST_WAIT_MS = 1_000
const MAX_WAIT_MS = 16_000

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
  private responseTimer?: ReturnType<typeof setTimeout>
  private appStateSubscription?: NativeEventSubscription

  constructor(events: ConnectionEvents) {
    this.events = events
  }

  /** Connects, unless the socket is already connected or connecting. */
  start() {
    this.appStateSubscription ??= AppState.addEventListener('change', state => {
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
    this.appStateSubscription?.remove()
    this.appStateSubscription = undefined
    this.close()
  }

  reconnect() {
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
        onOpen: () => this.handleOpen(),
        onText: text => this.handleText(text),
        onClose: () => this.handleLoss(),
      })
      this.state = 'connecting'
      this.responseTimer = setTimeout(() => this.handleLoss(), CONNECT_TIMEOUT_MS)
    } catch {
      this.retryLater()
    }
  }

  private handleOpen() {
    this.state = 'connected'
    this.attempts = 0
    this.sendPing()
    this.heartbeatTimer = setInterval(() => this.sendPing(), HEARTBEAT_MS)
    this.events.onOpen()
  }

  private sendPing() {
    this.send({ type: 'PING', data: new Date().toISOString() })
    clearTimeout(this.responseTimer)
    this.responseTimer = setTimeout(() => this.handleLoss(), PONG_TIMEOUT_MS)
  }

  private handleText(text: string) {
    try {
      const message = readMessage(text)
      if (message.type === 'PONG') clearTimeout(this.responseTimer)
      else this.events.onMessage(message)
    } catch {
      // Ignore a message that can't be parsed or handled, so that the ones after it are still processed.
    }
  }

  private handleLoss() {
    this.close()
    this.retryLater()
  }

  private close() {
    clearTimeout(this.reconnectTimer)
    clearInterval(this.heartbeatTimer)
    clearTimeout(this.responseTimer)
    this.socket?.close()
    this.socket = undefined
    if (this.state === 'disconnected') return
    this.state = 'disconnected'
    this.events.onClose()
  }

  private retryLater() {
    const wait = Math.min(FIRST_WAIT_MS * 2 ** this.attempts, MAX_WAIT_MS)
    this.attempts += 1
    this.reconnectTimer = setTimeout(() => this.open(), wait)
  }
}
