import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { defineConfig } from '@playwright/test'
import { delayHastyClicks } from './e2e/readingTime'
import { APP, GALLERY, GALLERY_TESTS, SERVICE, type SITES, sitesFor } from './e2e/sites'
import { findInstalledChromium } from './scripts/installedChromium'

delayHastyClicks()

// The service, the browsers and the tests all inherit this time zone.
process.env.TZ = zoneAtNoon()

// Spec files named on the command line. The gallery is built only if one of them needs it.
const namedSpecs = process.argv.filter(argument => argument.endsWith('.spec.ts'))

const WANDERERS = 'wandering.spec.ts'

const portOf = (origin: string) => new URL(origin).port

/**
 * Returns the time zone in which it is about noon now. Near midnight the board's games and dates would change
 * during a run.
 */
function zoneAtNoon() {
  const hoursAhead = 12 - new Date().getUTCHours()
  // These names have the opposite sign: Etc/GMT-3 is three hours ahead of UTC.
  return `Etc/GMT${hoursAhead > 0 ? '-' : '+'}${Math.abs(hoursAhead)}`
}

/**
 * Runs the browser tests in Chromium, with a production build and the local service. Both have ports of their
 * own, so that the tests can run beside `npm start`.
 */
export default defineConfig({
  testDir: 'e2e',
  // Playwright empties this folder before each run, so it must not hold the results of other tests.
  outputDir: 'test-results/browser',
  fullyParallel: true,
  // Fewer workers than cores, because each browser uses more than one core.
  workers: Math.ceil(0.75 * availableParallelism()),
  // `npm test` lists the tests that passed only when they were retried.
  retries: 1,
  forbidOnly: !!process.env.CI,
  // Long enough for a machine whose cores are all busy.
  timeout: 180_000,
  // Longer than 30 s, the interval at which the app refetches data that the service doesn't push.
  expect: { timeout: 45_000 },
  reporter: 'list',
  projects: [
    // The random players find rare bugs, which a retry would hide.
    {
      name: 'wanderers',
      testMatch: WANDERERS,
      retries: 0,
      outputDir: 'test-results/wandering',
    },
    { name: 'product', testIgnore: [...GALLERY_TESTS, WANDERERS] },
    { name: 'gallery', testMatch: GALLERY_TESTS, use: { baseURL: GALLERY } },
  ],
  use: {
    baseURL: APP,
    viewport: { width: 390, height: 844 },
    // Animations take a tenth of the CPU time. The tests of quick double presses need them, and turn them on.
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: {
      executablePath: join(__dirname, 'scripts/lowPriorityBrowser.sh'),
      env: { ...process.env, CHROMIUM: findInstalledChromium() },
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        // Pages live for only a few seconds here, so optimising their code takes longer than it saves.
        '--js-flags=--no-opt,--no-maglev,--single-threaded',
        // More threads for drawing don't help either while all cores are busy.
        '--num-raster-threads=1',
      ],
    },
    // Recording a trace slows a test down by half.
    trace: 'on-first-retry',
  },
  webServer: [
    {
      command: 'tsx service/main.ts',
      url: `${SERVICE}/control/audit`,
      env: { PORT: portOf(SERVICE), TRADERS: '0', SPARSE: process.env.SPARSE ?? '' },
    },
    ...sitesFor(namedSpecs).map(webServerOf),
  ],
})

function webServerOf({ folder, origin, settings }: (typeof SITES)[keyof typeof SITES]) {
  const serve = `node scripts/serve.mjs ${folder} ${portOf(origin)}`
  return {
    // `npm test` builds the sites itself, while its other checks run.
    command: process.env.ARE_SITES_BUILT
      ? serve
      : `node scripts/build-web.mjs ${folder} && ${serve}`,
    url: origin,
    timeout: 240_000,
    env: settings,
  }
}
