/** How the connection fares, or what it has brought. */
export type News = 'open' | 'close' | string[]

/**
 * Holds the connection for the page. First it is told the address, then what to send. Everything goes
 * through at once but pushed contests: of these only the latest is looked at, and they come together.
 *
 * It is handed on as text, so it may use nothing from outside.
 */
export function besideThePage(restMs: number) {
  const CONTEST = /^\{"type":"V2_CONTEST_UPDATE",("contest_id":"\w+","contest_type":"\w+")/
  const latest = new Map<string, string>()
  let isResting = false

  const tell = (news: News) => postMessage(news)

  const handOver = () => {
    isResting = latest.size > 0
    if (!isResting) return
    tell(Array.from(latest.values()))
    latest.clear()
    setTimeout(handOver, restMs)
  }

  const receive = (text: string) => {
    const contest = CONTEST.exec(text)?.[1]
    if (!contest) return tell([text])
    latest.set(contest, text)
    if (!isResting) handOver()
  }

  self.onmessage = ({ data: address }) => {
    const socket = new WebSocket(address)
    socket.onopen = () => tell('open')
    socket.onclose = () => tell('close')
    socket.onmessage = ({ data }) => receive(data)
    self.onmessage = ({ data: text }) => socket.send(text)
  }
}
