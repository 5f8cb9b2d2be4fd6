import { quotesOf } from '@quorvex/service/exchange'
import { fields, Id, List, Optional, Text, validatorFor } from '@quorvex/service/http'
import { balanceOf, isOpen, liveSession, type Session } from '@quorvex/service/players'
import {
  type Frame,
  type FrameFor,
  type Push,
  Refusal,
  type Room,
  type World,
} from '@quorvex/service/world'
import type { WebSocket } from 'ws'

/** How the socket behaves in a test: "mute" doesn't answer PING, "refuse" rejects AUTHENTICATE. */
export type SocketMode = 'normal' | 'mute' | 'refuse'

/** The limit for one connection, far above what the app needs. */
const MAX_ROOMS = 5_000

const readFrame = validatorFor(fields({ type: Text(), device_id: Optional(Text()) }))
const readSignIn = validatorFor(fields({ access_token: Optional(Text()) }))
const readOutcomes = validatorFor(fields({ order_context_hashes: List(Text(), MAX_ROOMS) }))
const readRoom = {
  CONTEST: validatorFor(fields({ contest_id: Id })),
  BOARD: validatorFor(fields({ engagement_key: Id })),
  ORDERBOOK: validatorFor(fields({ order_context_hash: Text() })),
}

type Connection = {
  socket: WebSocket
  /** Set by a successful AUTHENTICATE, cleared by a failed one. Its player's private pushes are sent here. */
  session: Session | undefined
  /** The client's install. It identifies visitors who have entered the code of an invite-only contest. */
  install: string | undefined
  rooms: Set<Room>
  /** The outcomes whose prices this client watches. */
  prices: Set<string>
}

/** Manages the connections of the realtime socket, what each has subscribed to, and the delivery of pushes. */
export class Hub {
  private connections = new Set<Connection>()
  /** By player id. The empty string holds the behaviour for everybody else. */
  private modes = new Map<string, SocketMode>()

  /** Called with every frame that a client sends. */
  onFrame: (frame: object, player_id: string | undefined) => void = () => {}

  /**
   * `onFailure` gets unexpected errors: unlike an HTTP request, a frame has no
   * response that could report them.
   */
  constructor(
    private world: World,
    private onFailure: (error: unknown) => void,
  ) {}

  connect(socket: WebSocket) {
    const connection = {
      socket,
      session: undefined,
      install: undefined,
      rooms: new Set<Room>(),
      prices: new Set<string>(),
    }
    this.connections.add(connection)
    socket.on('close', () => this.connections.delete(connection))
    socket.on('message', data =>
      this.catchErrors(() => this.receive(connection, JSON.parse(String(data)))),
    )
  }

  deliver(push: Push) {
    this.catchErrors(() => {
      if ('balanceOf' in push) this.deliverBalance(push.balanceOf)
      else if ('player' in push) this.sendTo(push.player, push.frame)
      else if ('room' in push) this.sendToRoom(push.room, push.frame)
      else this.deliverPrices(push.prices)
    })
  }

  sendToAll(frame: Frame) {
    for (const connection of this.connections) send(connection, frame)
  }

  drop(player_id?: string) {
    for (const connection of this.connections) {
      if (!player_id || this.playerOf(connection) === player_id) connection.socket.terminate()
    }
  }

  /** Without a player id, this applies to everybody. */
  setMode(mode: SocketMode, player_id = '') {
    if (!player_id) this.modes.clear()
    this.modes.set(player_id, mode)
  }

  private catchErrors(task: () => void) {
    try {
      task()
    } catch (error) {
      // Ignore malformed frames.
      if (!(error instanceof Refusal || error instanceof SyntaxError)) this.onFailure(error)
    }
  }

  private receive(connection: Connection, frame: object) {
    const { type, device_id } = readFrame(frame)
    connection.install = device_id ?? connection.install
    this.onFrame(frame, this.playerOf(connection))
    switch (type) {
      case 'PING':
        if (this.modeFor(this.playerOf(connection)) !== 'mute') send(connection, { type: 'PONG' })
        break
      case 'AUTHENTICATE':
        this.authenticate(connection, readSignIn(frame).access_token ?? '')
        break
      case 'JOIN_PRICES': {
        const watched = readOutcomes(frame).order_context_hashes
        connection.prices = new Set(watched)
        // Send the current prices at once: they may have changed while the client was disconnected.
        send(connection, { type: 'V2_PRICES', prices: quotesOf(this.world, watched) })
        break
      }
      case 'LEAVE_PRICES':
        connection.prices.clear()
        break
      default:
        this.changeRooms(connection, type, frame)
    }
  }

  private changeRooms({ rooms }: Connection, type: string, frame: object) {
    const [, change, kind] = /^(JOIN|LEAVE)_(CONTEST|BOARD|ORDERBOOK)$/.exec(type) ?? []
    if (!change) return
    const room = roomOf(kind, frame)
    if (change === 'LEAVE') rooms.delete(room)
    else if (rooms.size < MAX_ROOMS) rooms.add(room)
  }

  private authenticate(connection: Connection, accessToken: string) {
    const session = liveSession(this.world, accessToken)
    const refused = !session || this.modeFor(session.player_id) === 'refuse'
    connection.session = refused ? undefined : session
    send(connection, {
      type: 'V1_SOCKET_AUTHENTICATION',
      ...(refused
        ? { status: 'fail', message: 'Your session has expired.' }
        : { status: 'success' }),
    })
  }

  private sendTo(player_id: string, frame: Frame) {
    for (const connection of this.connections) {
      if (this.playerOf(connection) === player_id) send(connection, frame)
    }
  }

  private sendToRoom(room: Room, frame: Frame | FrameFor) {
    let serialized: Buffer | undefined
    for (const connection of this.connections) {
      if (!connection.rooms.has(room)) continue
      if (typeof frame === 'function') {
        const visibleFrame = frame(this.playerOf(connection), connection.install)
        if (visibleFrame) send(connection, visibleFrame)
      } else {
        // Serialize a shared frame only once: a game with all its offers is large
        // and goes to thousands of clients.
        serialized ??= serialize(frame)
        sendSerialized(connection, serialized)
      }
    }
  }

  private deliverBalance(player_id: string) {
    const balance = balanceOf(this.world, player_id)
    this.sendTo(player_id, {
      type: 'V2_BALANCE_UPDATE',
      cash: balance.balance,
      promo: balance.promo_balance,
      balance,
    })
  }

  private deliverPrices(quotes: { order_context_hash: string }[]) {
    for (const connection of this.connections) {
      const prices = quotes.filter(quote => connection.prices.has(quote.order_context_hash))
      if (prices.length > 0) send(connection, { type: 'V2_PRICES', prices })
    }
  }

  /** Returns undefined once the session has ended: somebody else may be using the device by then. */
  private playerOf({ session }: Connection): string | undefined {
    return session && isOpen(this.world, session) ? session.player_id : undefined
  }

  private modeFor(player_id = ''): SocketMode {
    return this.modes.get(player_id) ?? this.modes.get('') ?? 'normal'
  }
}

function roomOf(kind: string | undefined, frame: object): Room {
  if (kind === 'CONTEST') return `contest:${readRoom.CONTEST(frame).contest_id}`
  if (kind === 'BOARD') return `board:${readRoom.BOARD(frame).engagement_key}`
  return `orderbook:${readRoom.ORDERBOOK(frame).order_context_hash}`
}

function send(connection: Connection, frame: Frame) {
  sendSerialized(connection, serialize(frame))
}

function serialize(frame: Frame): Buffer {
  return Buffer.from(JSON.stringify(frame))
}

function sendSerialized({ socket }: Connection, text: Buffer) {
  // A closing socket can't send any more. The app refetches what it missed when it reconnects.
  if (socket.readyState === socket.OPEN) socket.send(text, { binary: false })
}
