/**
 * `npm run bench`: measures the speed of the production build in Chromium, with the local service. The CPU is
 * throttled to the speed of a phone's. An empty app of the same framework is measured alternately with ours,
 * so that the figures can be compared between machines.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { measureCrowd, roomsOfBoard, startBusyContest } from './bench/crowd.mjs'
import { measuringScript } from './bench/measuringScript.mjs'
import { printReport } from './bench/report.mjs'
import { watchBoard } from './bench/watchBoard.mjs'
import {
  checkNode,
  checkPort,
  findChromium,
  installPackages,
  run,
  start,
  waitForServer,
} from './tools.mjs'

const RUNS = 5
const PHONE = { width: 390, height: 844 }
const SLOWDOWN = 4

const SERVICE = 'http://localhost:4280'
const APP = 'http://localhost:8281'
const EMPTY_APP = 'http://localhost:8282'

/** A league whose teams all play on one day: 50 games with six prices each. */
const BIG_LEAGUE = '12'
const BOARD = `/markets?league_id=${BIG_LEAGUE}`

/** Price changes per second on all boards together. About 1,000 of them are on the measured board. */
const TRADERS = 6_000

/** Fewer price changes for the crowd tests, because the service sends each one to 1,000 connections. */
const TRADERS_FOR_CROWD = 50

const FRAMES_MS = 10_000
const PUSHES = 100_000
const FIRST_PUSHES = 10_000

/** How long a page needs until its prefetches and its animations have ended. */
const SETTLE_MS = 4_000

const PRICE_CELL = '[role=button][aria-label$=" cents"]'

/** The button that confirms the order. It is the last part of a ticket to appear. */
const TICKET = '[data-testid=ticket-confirm]'

checkNode()
installPackages()
const executablePath = await findChromium(['chromium'])
for (const origin of [SERVICE, APP, EMPTY_APP]) {
  await checkPort(Number(new URL(origin).port), 'the benchmark')
}

console.log('Building the app, and an empty one …')
await run('node', ['scripts/build-web.mjs', 'dist/bench/app'], {
  env: { EXPO_PUBLIC_PROXY_ORIGIN: SERVICE },
  quiet: true,
})
await run('expo', ['export', '--platform', 'web', '--output-dir', '../../../dist/bench/empty'], {
  folder: 'scripts/bench/emptyApp',
  quiet: true,
})

const servers = new Set()
process.once('exit', () => {
  for (const server of servers) server.kill()
})
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1))

await serve('dist/bench/app', APP)
await serve('dist/bench/empty', EMPTY_APP)
// Imported here, because `installPackages` has to run first.
const { chromium } = await import('@playwright/test')
const browser = await chromium.launch({ executablePath })

const stillService = await startService(0)
console.log('Measuring the first price …')
const starts = await repeat(async () => ({
  emptyApp: await measureFirstText(EMPTY_APP, '^First text$'),
  app: await measureFirstText(`${APP}/markets`, '^\\d+¢$'),
}))
console.log('Measuring tickets on a still board …')
const restingTickets = await measureTapToTicket(await signIn())
await stop(stillService)

const crowdedService = await startService(TRADERS_FOR_CROWD)
console.log('Measuring a crowd on one contest, and on one board …')
const crowds = {}
const contest = await startBusyContest(SERVICE)
crowds.contest = await measureCrowd(SERVICE, await signIn(contest.path), contest.rooms)
contest.end()
crowds.board = await measureCrowd(SERVICE, await signIn('/markets'), await roomsOfBoard(SERVICE))
await stop(crowdedService)

await startService(TRADERS)
const board = await watchBoard(SERVICE, BIG_LEAGUE)
const phone = await signIn()
console.log('Measuring tickets while prices stream in …')
const streamingTickets = await measureTapToTicket(phone)
console.log('Measuring frames while prices stream in …')
const streams = await repeat(() => measureFrames(phone))
console.log(`Measuring memory over ${PUSHES.toLocaleString()} pushes: five minutes …`)
const heap = await measureHeap(phone)

await browser.close()
printReport({
  slowdown: SLOWDOWN,
  starts,
  tickets: { still: restingTickets, streaming: streamingTickets },
  crowds,
  streams,
  heap,
  pushes: PUSHES,
})
process.exit()

/** Repeats a measurement. The runs don't overlap, because they would slow each other down. */
async function repeat(measure) {
  const results = []
  for (let runs = 0; runs < RUNS; runs++) results.push(await measure())
  return results
}

/** Measures a first visit, with nothing cached. */
async function measureFirstText(url, text) {
  const { page } = await openPhone(text)
  await page.goto(url, { waitUntil: 'commit' })
  const first = await page.evaluate(() => window.bench.first())
  await page.context().close()
  return first
}

async function openPhone(firstText) {
  const context = await browser.newContext({ viewport: PHONE })
  const page = await context.newPage()
  await page.addInitScript(measuringScript(firstText))
  // Hide the welcome message, which would push the prices down.
  await page.addInitScript(() => localStorage.setItem('welcome_strip_dismissed', '1'))
  const protocol = await context.newCDPSession(page)
  await protocol.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  return { page, protocol }
}

/** Signs in a new player, and opens the page. */
async function signIn(path = BOARD) {
  const response = await fetch(`${SERVICE}/control/players`, { method: 'POST' })
  const { username, password, player_id } = await response.json()
  const phone = await openPhone()
  const { page } = phone
  await page.goto(`${APP}/sign-in?next=${encodeURIComponent(path)}`)
  await page.getByLabel('Username, email or phone').fill(username)
  await page.getByLabel('Password', { exact: true }).fill(password)
  await page.getByLabel('Password', { exact: true }).press('Enter')
  await page.waitForURL(APP + path)
  await wait(SETTLE_MS)
  return { ...phone, player_id }
}

async function openBoard(page) {
  await page.goto(APP + BOARD)
  await page.locator(PRICE_CELL).first().waitFor()
  await wait(SETTLE_MS)
}

function measureTapToTicket({ page }) {
  return repeat(async () => {
    await openBoard(page)
    const { x, y, width, height } = await page.locator(PRICE_CELL).first().boundingBox()
    await page.evaluate(selector => window.bench.expectTap(selector), TICKET)
    await page.mouse.click(x + width / 2, y + height / 2)
    await page.locator(TICKET).waitFor()
    return page.evaluate(() => window.bench.tapped)
  })
}

async function measureFrames({ page }) {
  await openBoard(page)
  const before = board.changes
  const frames = await page.evaluate(lastMs => window.bench.frames(lastMs), FRAMES_MS)
  return { ...frames, changesPerSecond: ((board.changes - before) * 1_000) / FRAMES_MS }
}

/**
 * Returns the heap size in bytes before and after the pushes. The CPU isn't throttled here, because a page
 * that can't keep up would hold the waiting messages in memory.
 */
async function measureHeap({ page, protocol }) {
  await protocol.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await openBoard(page)
  const usedBytes = async () => {
    await protocol.send('HeapProfiler.collectGarbage')
    return (await protocol.send('Runtime.getHeapUsage')).usedSize
  }
  const waitForPushes = async count => {
    const last = board.pushes + count
    while (board.pushes < last) await wait(100)
  }
  // The browser compiles the rendering code during the first pushes, which also takes memory.
  await waitForPushes(FIRST_PUSHES)
  const before = await usedBytes()
  await waitForPushes(PUSHES)
  return { before, after: await usedBytes() }
}

function startService(traders) {
  const { port } = new URL(SERVICE)
  const env = { PORT: port, TRADERS: String(traders) }
  return waitUntilStarted(start('tsx', ['service/main.ts'], { env, quiet: true }), SERVICE)
}

function serve(folder, origin) {
  const { port } = new URL(origin)
  return waitUntilStarted(
    start('node', ['scripts/serve.mjs', folder, port], { quiet: true }),
    origin,
  )
}

async function waitUntilStarted(server, origin) {
  servers.add(server)
  await waitForServer(server, origin)
  return server
}

function stop(server) {
  return new Promise(resolve => {
    server.once('exit', resolve)
    server.kill()
  })
}
