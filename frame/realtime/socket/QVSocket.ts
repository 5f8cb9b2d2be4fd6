import { Connection } from './Connection'
import { type Pushes, ROOMS, type Room, type SocketMessage, WIRE_TYPES } from './pushes'

export type Credentials = { access_token?: string; device_id: string; player_id?: string }

const PRICES = 'prices'

type Held = { join: SocketMessage; holders: number }

/**
 * Pushes of the service. Rooms are open to everyone: prices, games, order books, boards of
 * squares. The player's own pushes come once the connection is registered with the player.
 */
export class QVSocket {
  private credentials?: Credentials
  /** Whom this connection authenticated for. */
  private authenticated?: Credentials
  private registered = false
  private anonDeviceId?: string
  private rooms = new Map<string, Held>()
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
      this.report()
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

  /** Takes the session's current token; after a sign-out there is none. */
  updateAuth(credentials: Credentials) {
    this.credentials = credentials
    const { access_token, player_id } = credentials
    const hasNewPlayer = !access_token || player_id !== this.authenticated?.player_id
    // The service would go on sending the last player's pushes.
    if (this.authenticated && hasNewPlayer) this.connection.replace()
    else if (access_token && this.connection.state === 'connected') this.authenticate()
  }

  /** Whether the service has accepted the player's token: their own pushes come only then. */
  isRegistered = (): boolean => this.registered

  /** Tells when that changes. */
  watch = (watcher: () => void) => addTo(this.watchers, watcher)

  /** Tells when the connection is up, or up again: what was pushed before is never repeated. */
  onOpen = (listener: () => void) => addTo(this.openListeners, listener)

  /** Whether rooms are heard by now. */
  isOpen = (): boolean => this.connection.state === 'connected'

  /** Several screens may hold a room: it is left when the last one goes. */
  join = (room: Room, id: string) => {
    const key = `${room}:${id}`
    const join = this.message(...wireRoom('JOIN', room, id))
    const holders = this.rooms.get(key)?.holders ?? 0
    this.rooms.set(key, { join, holders: holders + 1 })
    this.connection.send(join)
  }

  leave = (room: Room, id: string) => {
    const key = `${room}:${id}`
    const held = this.rooms.get(key)
    if (!held) return
    held.holders -= 1
    if (held.holders > 0) return
    this.rooms.delete(key)
    this.connection.send(this.message(...wireRoom('LEAVE', room, id)))
  }

  /** One room for all prices: the list takes the place of the one before. */
  joinPrices = (order_context_hashes: string[]) => {
    const join = this.message('JOIN_PRICES', { order_context_hashes })
    const hadPrices = this.rooms.delete(PRICES)
    if (order_context_hashes.length > 0) {
      this.rooms.set(PRICES, { join, holders: 1 })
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
      this.report()
    }
    // Each type of message has its own listeners, so it is the one that they take.
    for (const listener of this.listeners.get(message.type) ?? []) listener(message as never)
  }

  private message(type: string, fields: Record<string, unknown> = {}): SocketMessage {
    return { type, ...fields, device_id: this.ensureDeviceId() }
  }

  /** Rooms can be joined before the install's id has been read. */
  private ensureDeviceId(): string {
    if (this.credentials) return this.credentials.device_id
    this.anonDeviceId ??= `mkt-${Math.random().toString(36).slice(2)}${Date.now().toString(36)}`
    return this.anonDeviceId
  }

  private report() {
    for (const watcher of this.watchers) watcher()
  }
}

function wireRoom(change: 'JOIN' | 'LEAVE', room: Room, id: string) {
  const [name, field] = ROOMS[room]
  return [`${change}_${name}`, { [field]: id }] as const
}

function addTo<Item>(items: Set<Item>, item: Item): () => void {
  items.add(item)
  return () => items.delete(item)
}
