import { setTimeout as wait } from 'node:timers/promises'

const VIEWERS = 1_000

/** So many connections are opened at once. */
const TOGETHER = 50

/** A contest that is played changes so often. */
const NEWS_MS = 50

/** How long one viewer is watched, and then imitated by all. */
const WATCHED_MS = 30_000

/**
 * A thousand players look at one busy page: one of them in a browser, the others as connections in the same
 * rooms. Once it is known what the browser asks the service for, they ask the same, each at moments of its own.
 */
export async function crowdOn(service, { protocol, player_id }, rooms) {
  const crowd = await gather(service, rooms)
  const callsSince = seq => control(service, `/requests?since=${seq}`)
  const pageWorked = async () => {
    const { metrics } = await protocol.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration').value * 1_000
  }
  const serviceWorked = async () => (await control(service, '/work')).worked_ms

  await protocol.send('Performance.enable')
  const last = (await callsSince(0)).at(-1)
  const pageAtWork = await shareOf(pageWorked, () => wait(WATCHED_MS))
  const calls = (await callsSince(last.seq)).filter(call => call.player_id === player_id)
  const serviceAtWork = await shareOf(serviceWorked, () =>
    Promise.all(crowd.flatMap(() => calls.map(call => repeat(service, call)))),
  )
  for (const socket of crowd) socket.terminate()
  return { callsPerMinute: (calls.length * 60_000) / WATCHED_MS, pageAtWork, serviceAtWork }
}

/** How many percent of the time someone was at work meanwhile. */
async function shareOf(workedMs, meanwhile) {
  const [before, startedAt] = [await workedMs(), performance.now()]
  await meanwhile()
  return (((await workedMs()) - before) * 100) / (performance.now() - startedAt)
}

/** A contest whose score changes all the time: its page, its room, and the way to end it. */
export async function busyContest(service) {
  const { engagement_key } = await control(service, '/contests', { engagement_type: 'competition' })
  const push = {
    room: `board:${engagement_key}`,
    frame: { type: 'V2_SQUARES_UPDATE', engagement_key },
  }
  const changing = setInterval(() => void control(service, '/push', push), NEWS_MS)
  return {
    path: `/contests/${engagement_key}`,
    rooms: [{ type: 'JOIN_BOARD', engagement_key }],
    end: () => clearInterval(changing),
  }
}

/** The rooms of the games that the app opens with. */
export async function roomsOfBoard(service) {
  const headers = { 'x-api-key': 'bench', distinctid: 'bench', sessionid: 'bench' }
  const path = '/markets/v2/markets/available?scope=popular&limit=10'
  const { contests } = await (await fetch(service + path, { headers })).json()
  return contests.map(({ contest_id }) => ({ type: 'JOIN_CONTEST', contest_id }))
}

async function gather(service, rooms) {
  // Not before the packages are here.
  const { default: WebSocket } = await import('ws')
  const crowd = []
  while (crowd.length < VIEWERS) {
    const next = Array.from(
      { length: TOGETHER },
      () => new WebSocket(service.replace('http', 'ws')),
    )
    await Promise.all(next.map(socket => new Promise(resolve => socket.once('open', resolve))))
    for (const socket of next) for (const room of rooms) socket.send(JSON.stringify(room))
    crowd.push(...next)
  }
  return crowd
}

/** Makes a recorded call once more. */
async function repeat(service, { method, path, query, headers, body }) {
  await wait(Math.random() * WATCHED_MS)
  const { authorization, distinctid, sessionid, 'x-api-key': key } = headers
  const answer = await fetch(`${service}${path}?${new URLSearchParams(query)}`, {
    method,
    headers: {
      'content-type': 'application/json',
      authorization,
      distinctid,
      sessionid,
      'x-api-key': key,
    },
    body: method === 'GET' ? undefined : JSON.stringify(body),
  })
  await answer.arrayBuffer()
  if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status}`)
}

async function control(service, path, body) {
  const answer = await fetch(`${service}/control${path}`, {
    method: body ? 'POST' : 'GET',
    headers: body && { 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  return answer.json()
}
