import { besideThePage, type News } from './besideThePage'
import { plainSocket, type Socket, type SocketEvents } from './plainSocket'

/** How often pushed contests come over: in between a slow phone can scroll and react. */
const REST_MS = 250

const SCRIPT = URL.createObjectURL(new Blob([`(${besideThePage})(${REST_MS})`]))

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
