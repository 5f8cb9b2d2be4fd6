import { Connection } from './Connection'
import { type Pushes, ROOMS, type Room, type SocketMessage, WIRE_TYPES } from './pushes'

export type Credentials = { access_token?: string; device_id: string; player_id?: string }

const PRICES = 'prices'

type JoinedRoom = { join: SocketMessage; joinCount: number }

/**
 * Receives the service's pushes. Anyone can join the rooms for prices, games, order books and boards of
 * squares. The player's own pushes only arrive after the socket has authenticated.
 */
export class QVSocket {
  private credentials?: Credentials
  /** The credentials that the current connection has sent. */
  private authenticated?: Credentials
  private registered = false
  private anonDeviceId?: string
  private rooms = new Map<string, JoinedRoom>()
  private listeners = new Map<string, Set<(message: never) => void>>()
  private watchers = new Set<() => void>()
  private openListeners = new Set<() => void>()

  private connection = new Connection({
    onOpen: () => {
      for (const { join } of this.rooms.values()) this.connection.send(join)
      this.authenticate()
      for (const listener of this.openListeners) listener()
    },
    onMessage: message => this.handleMessage(message),
    onClose: () => {
      this.authenticated = undefined
      this.registered = false
      this.notifyWatchers()
    },
  })

  connect() {
    this.connection.start()
  }

  destroy() {
    this.connection.stop()
    this.credentials = undefined
    this.rooms.clear()
    this.listeners.clear()
    this.openListeners.clear()
  }

  /** Sets the session's current token, or none after a sign-out. */
  updateAuth(credentials: Credentials) {
    this.credentials = credentials
    const { access_token, player_id } = credentials
    const hasNewPlayer = !access_token || player_id !== this.authenticated?.player_id
    // Reconnect, because the service would go on sending the last player's pushes.
    if (this.authenticated && hasNewPlayer) this.connection.reconnect()
    else if (access_token && this.connection.state === 'connected') this.authenticate()
  }

  /** Whether the service has accepted the player's token. Only then do the player's own pushes arrive. */
  isRegistered = (): boolean => this.registered

  /** Notifies the watcher when `isRegistered` may have changed. Returns the unsubscribe function. */
  onRegistrationChange = (watcher: () => void) => addTo(this.watchers, watcher)

  /**
   * Notifies the listener after each connect, because pushes from before are never repeated.
   * Returns the unsubscribe function.
   */
  onOpen = (listener: () => void) => addTo(this.openListeners, listener)

  /** Whether the socket is connected, so that pushes of rooms arrive. */
  isOpen = (): boolean => this.connection.state === 'connected'

  /** Joins a room. Several screens may join the same one: the socket only leaves it with the last of them. */
  join = (room: Room, id: string) => {
    const key = `${room}:${id}`
    const join = this.message(...roomMessage('JOIN', room, id))
    const joinCount = this.rooms.get(key)?.joinCount ?? 0
    this.rooms.set(key, { join, joinCount: joinCount + 1 })
    this.connection.send(join)
  }

  leave = (room: Room, id: string) => {
    const key = `${room}:${id}`
    const joined = this.rooms.get(key)
    if (!joined) return
    joined.joinCount -= 1
    if (joined.joinCount > 0) return
    this.rooms.delete(key)
    this.connection.send(this.message(...roomMessage('LEAVE', room, id)))
  }

  /** Subscribes to the prices of these outcomes instead of the earlier ones. All prices share one room. */
  joinPrices = (order_context_hashes: string[]) => {
    const join = this.message('JOIN_PRICES', { order_context_hashes })
    const hadPrices = this.rooms.delete(PRICES)
    if (order_context_hashes.length > 0) {
      this.rooms.set(PRICES, { join, joinCount: 1 })
      this.connection.send(join)
    } else if (hadPrices) {
      this.connection.send(this.message('LEAVE_PRICES'))
    }
  }

  on = <Name extends keyof Pushes>(name: Name, listener: (push: Pushes[Name]) => void) => {
    const type = WIRE_TYPES[name]
    const listeners = this.listeners.get(type) ?? new Set()
    this.listeners.set(type, listeners)
    return addTo(listeners, listener)
  }

  private authenticate() {
    const { access_token, device_id } = this.credentials ?? {}
    if (!access_token) {
      console.log(
        '[ws] not registered with a player yet — no token/device. Balance, portfolio and notification pushes cannot be routed until one arrives.',
      )
      return
    }
    this.connection.send({ type: 'AUTHENTICATE', access_token, device_id })
    this.authenticated = this.credentials
  }

  private handleMessage(message: SocketMessage) {
    if (message.type === 'V1_SOCKET_AUTHENTICATION') {
      this.registered = message.status === 'success'
      if (!this.registered) {
        console.log(
          `[ws] AUTHENTICATE REJECTED by the server: ${message.message} — player-routed pushes will NOT arrive on this socket.`,
        )
      }
      this.notifyWatchers()
    }
    // The cast is safe, because listeners are stored by the type of message that they accept.
    for (const listener of this.listeners.get(message.type) ?? []) listener(message as never)
  }

  private message(type: string, fields: Record<string, unknown> = {}): SocketMessage {
    return { type, ...fields, device_id: this.ensureDeviceId() }
  }

  /** Rooms can be joined before the install's id is known. Until then, a random id is used. */
  private ensureDeviceId(): string {
    if (this.credentials) return this.credentials.device_id
    this.anonDeviceId ??= `mkt-${Math.random().toString(36).slice(2)}${Date.now().toString(36)}`
    return this.anonDeviceId
  }

  private notifyWatchers() {
    for (const watcher of this.watchers) watcher()
  }
}

function roomMessage(change: 'JOIN' | 'LEAVE', room: Room, id: string) {
  const [name, field] = ROOMS[room]
  return [`${change}_${name}`, { [field]: id }] as const
}

function addTo<Item>(items: Set<Item>, item: Item): () => void {
  items.add(item)
  return () => items.delete(item)
}
