type SocketEvents = {
  onOpen: () => void
  onText: (text: string) => void
  onClose: () => void
}

/** A WebSocket that emits no events after the app has closed it. */
export type Socket = Pick<WebSocket, 'send' | 'close'>

export function openSocket(url: string, { onOpen, onText, onClose }: SocketEvents): Socket {
  const socket = new WebSocket(url)
  socket.onopen = onOpen
  socket.onmessage = ({ data }) => onText(data)
  socket.onclose = onClose
  return {
    send: text => socket.send(text),
    close() {
      // A dead connection may take minutes to report that it is closed, so don't wait for that.
      socket.onmessage = socket.onclose = null
      // Android can't close a socket that is still connecting, so close it again when it opens.
      socket.onopen = () => socket.close()
      socket.close()
    },
  }
}
