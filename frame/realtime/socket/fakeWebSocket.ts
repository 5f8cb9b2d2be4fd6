import { act } from '@testing-library/react-native'
import type { SocketMessage } from './pushes'

/** Plays the service's end of the connection, for tests. */
export class FakeWebSocket {
  static opened: FakeWebSocket[] = []

  static get latest(): FakeWebSocket {
    const latest = FakeWebSocket.opened.at(-1)
    if (!latest) throw new Error('No connection was asked for')
    return latest
  }

  /** Takes the place of the real one for the tests of a file. */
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
    // On Android it opens even where it was closed before.
    this.isClosed = false
    act(() => this.onopen?.())
  }

  push(message: SocketMessage) {
    act(() => this.onmessage?.({ data: JSON.stringify(message) }))
  }

  drop() {
    act(() => this.onclose?.())
  }

  /** What came in since the last look, without the heartbeat: each as its type and main field. */
  news(): string[] {
    return this.received
      .splice(0)
      .filter(({ type }) => type !== 'PING')
      .map(({ type, device_id: _device, ...fields }) => [type, ...Object.values(fields)].join(' '))
  }
}
