import { setTimeout as wait } from 'node:timers/promises'

const VIEWERS = 1_000

/** How many connections are opened at the same time. */
const BATCH_SIZE = 50

/** How often the score of the busy contest changes. */
const CHANGE_INTERVAL_MS = 50

/** How long the browser's requests are recorded, and then repeated for all players. */
const RECORDING_MS = 30_000

/**
 * Simulates 1,000 players on one busy page. One of them is the browser. The others are socket connections
 * that join the same rooms, and repeat the requests that the browser has sent, each at random times.
 */
export async function measureCrowd(service, { protocol, player_id }, rooms) {
  const crowd = await connectViewers(service, rooms)
  const requestsSince = seq => control(service, `/requests?since=${seq}`)
  const pageBusyMs = async () => {
    const { metrics } = await protocol.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration').value * 1_000
  }
  const serviceBusyMs = async () => (await control(service, '/work')).worked_ms

  await protocol.send('Performance.enable')
  const last = (await requestsSince(0)).at(-1)
  const pageAtWork = await measureBusyPercent(pageBusyMs, () => wait(RECORDING_MS))
  const requests = (await requestsSince(last.seq)).filter(
    request => request.player_id === player_id,
  )
  const serviceAtWork = await measureBusyPercent(serviceBusyMs, () =>
    Promise.all(crowd.flatMap(() => requests.map(request => resend(service, request)))),
  )
  for (const socket of crowd) socket.terminate()
  return { requestsPerMinute: (requests.length * 60_000) / RECORDING_MS, pageAtWork, serviceAtWork }
}

/**
 * Runs the task, and returns how busy a process was during that time, in percent. `busyMs` returns the time
 * that the process has worked so far.
 */
async function measureBusyPercent(busyMs, task) {
  const [before, startedAt] = [await busyMs(), performance.now()]
  await task()
  return (((await busyMs()) - before) * 100) / (performance.now() - startedAt)
}

/**
 * Creates a contest whose score changes all the time. Returns its page, its socket rooms and a function that
 * stops the changes.
 */
export async function startBusyContest(service) {
  const { engagement_key } = await control(service, '/contests', { engagement_type: 'competition' })
  const push = {
    room: `board:${engagement_key}`,
    frame: { type: 'V2_SQUARES_UPDATE', engagement_key },
  }
  const changing = setInterval(() => void control(service, '/push', push), CHANGE_INTERVAL_MS)
  return {
    path: `/contests/${engagement_key}`,
    rooms: [{ type: 'JOIN_BOARD', engagement_key }],
    end: () => clearInterval(changing),
  }
}

/** Returns the socket rooms of the games on the app's first page. */
export async function roomsOfBoard(service) {
  const headers = { 'x-api-key': 'bench', distinctid: 'bench', sessionid: 'bench' }
  const path = '/markets/v2/markets/available?scope=popular&limit=10'
  const { contests } = await (await fetch(service + path, { headers })).json()
  return contests.map(({ contest_id }) => ({ type: 'JOIN_CONTEST', contest_id }))
}

async function connectViewers(service, rooms) {
  // Imported here, because the packages may not be installed when this module loads.
  const { default: WebSocket } = await import('ws')
  const crowd = []
  while (crowd.length < VIEWERS) {
    const batch = Array.from(
      { length: BATCH_SIZE },
      () => new WebSocket(service.replace('http', 'ws')),
    )
    await Promise.all(batch.map(socket => new Promise(resolve => socket.once('open', resolve))))
    for (const socket of batch) for (const room of rooms) socket.send(JSON.stringify(room))
    crowd.push(...batch)
  }
  return crowd
}

/** Sends a recorded request again. */
async function resend(service, { method, path, query, headers, body }) {
  await wait(Math.random() * RECORDING_MS)
  const { authorization, distinctid, sessionid, 'x-api-key': key } = headers
  const response = await fetch(`${service}${path}?${new URLSearchParams(query)}`, {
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
  await response.arrayBuffer()
  if (!response.ok) throw new Error(`${method} ${path}: ${response.status}`)
}

async function control(service, path, body) {
  const response = await fetch(`${service}/control${path}`, {
    method: body ? 'POST' : 'GET',
    headers: body && { 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  return response.json()
}
