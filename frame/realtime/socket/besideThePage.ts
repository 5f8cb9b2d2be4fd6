import type { latestGames } from './latestGames'

/** How the connection fares, or what it has brought. */
export type News = 'open' | 'close' | string[]

/**
 * Holds the connection for the page. First it is told the address, then what to send. It is handed on as
 * text, so it may use nothing from outside.
 */
export function besideThePage(gather: typeof latestGames, restMs: number) {
  const tell = (news: News) => postMessage(news)
  const receive = gather(tell, restMs)

  self.onmessage = ({ data: address }) => {
    const socket = new WebSocket(address)
    socket.onopen = () => tell('open')
    socket.onclose = () => tell('close')
    socket.onmessage = ({ data }) => receive(data)
    self.onmessage = ({ data: text }) => socket.send(text)
  }
}
