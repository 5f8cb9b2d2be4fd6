import { GAMES_REST_MS, latestGames } from './latestGames'

export type SocketEvents = {
  onOpen: () => void
  onText: (text: string) => void
  onClose: () => void
}

/** One connection, of which nothing is heard any more once it is closed here. */
export type Socket = Pick<WebSocket, 'send' | 'close'>

export function plainSocket(address: string, { onOpen, onText, onClose }: SocketEvents): Socket {
  const socket = new WebSocket(address)
  let isClosed = false
  const receive = latestGames(texts => {
    for (const text of texts) if (!isClosed) onText(text)
  }, GAMES_REST_MS)
  socket.onopen = onOpen
  socket.onmessage = ({ data }) => receive(data)
  socket.onclose = onClose
  return {
    send: text => socket.send(text),
    close() {
      // A dead connection may take minutes to report its end: nobody waits for that.
      socket.onopen = socket.onmessage = socket.onclose = null
      isClosed = true
      socket.close()
    },
  }
}
