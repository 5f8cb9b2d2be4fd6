type SocketEvents = {
  onOpen: () => void
  onText: (text: string) => void
  onClose: () => void
}

/** One connection, of which nothing is heard any more once it is closed here. */
export type Socket = Pick<WebSocket, 'send' | 'close'>

export function openSocket(address: string, { onOpen, onText, onClose }: SocketEvents): Socket {
  const socket = new WebSocket(address)
  socket.onopen = onOpen
  socket.onmessage = ({ data }) => onText(data)
  socket.onclose = onClose
  return {
    send: text => socket.send(text),
    close() {
      // A dead connection may take minutes to report its end: nobody waits for that.
      socket.onmessage = socket.onclose = null
      // Android can't close one that is still opening.
      socket.onopen = () => socket.close()
      socket.close()
    },
  }
}
