import { besideThePage, type News } from './besideThePage'
import { GAMES_REST_MS, latestGames } from './latestGames'
import { plainSocket, type Socket, type SocketEvents } from './plainSocket'

const SCRIPT = URL.createObjectURL(
  new Blob([`(${besideThePage})(${latestGames},${GAMES_REST_MS})`]),
)

let hasWorkers = typeof Worker !== 'undefined'

/**
 * A busy board is sent hundreds of messages a second, and each would interrupt the page. So the
 * connection lives beside it, where the browser allows that.
 */
export function openSocket(address: string, events: SocketEvents): Socket {
  if (!hasWorkers) return plainSocket(address, events)

  const worker = new Worker(SCRIPT)
  worker.onmessage = ({ data: news }: MessageEvent<News>) => {
    if (news === 'open') events.onOpen()
    else if (news === 'close') events.onClose()
    else for (const text of news) events.onText(text)
  }
  worker.onerror = () => {
    // The site's rules forbid it: the next try does without.
    hasWorkers = false
    events.onClose()
  }
  worker.postMessage(address)
  return {
    send: text => worker.postMessage(text),
    close() {
      worker.onmessage = worker.onerror = null
      worker.terminate()
    },
  }
}
