import { act } from '@testing-library/react-native'
import type { SocketMessage } from './pushes'

/** A mock WebSocket. Tests act as the service through it. */
export class FakeWebSocket {
  static opened: FakeWebSocket[] = []

  static get latest(): FakeWebSocket {
    const latest = FakeWebSocket.opened.at(-1)
    if (!latest) throw new Error('No connection was asked for')
    return latest
  }

  /** Replaces the global WebSocket in a test file. */
  static install() {
    Object.assign(globalThis, { WebSocket: FakeWebSocket })
    FakeWebSocket.opened = []
  }

  onopen: (() => void) | null = null
  onmessage: ((event: { data: string }) => void) | null = null
  onclose: (() => void) | null = null
  isClosed = false
  received: SocketMessage[] = []

  constructor() {
    FakeWebSocket.opened.push(this)
  }

  send(text: string) {
    this.received.push(JSON.parse(text))
  }

  close() {
    this.isClosed = true
  }

  accept() {
    // On Android, a socket still opens after it was closed while connecting.
    this.isClosed = false
    act(() => this.onopen?.())
  }

  push(message: SocketMessage) {
    act(() => this.onmessage?.({ data: JSON.stringify(message) }))
  }

  drop() {
    act(() => this.onclose?.())
  }

  /** Returns the messages received since the last call, without PINGs, as strings such as "JOIN_CONTEST 5". */
  newMessages(): string[] {
    return this.received
      .splice(0)
      .filter(({ type }) => type !== 'PING')
      .map(({ type, device_id: _device, ...fields }) => [type, ...Object.values(fields)].join(' '))
  }
}
