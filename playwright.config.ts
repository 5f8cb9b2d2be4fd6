import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { defineConfig } from '@playwright/test'
import { readBeforePressing } from './e2e/patience'
import { APP, GALLERY, GALLERY_TESTS, SERVICE, type SITES, sitesFor } from './e2e/sites'
import { chromiumHere } from './scripts/chromiumHere'

readBeforePressing()

// The service, the browsers and the tests live by it.
process.env.TZ = zoneAtNoon()

// Whoever names other tests needn't wait until the gallery is built.
const named = process.argv.filter(argument => argument.endsWith('.spec.ts'))

const WANDERERS = 'wandering.spec.ts'

const portOf = (origin: string) => new URL(origin).port

/**
 * Wherever and whenever they run, for the tests it is noon: near midnight a board has other games, and soon
 * another date.
 */
function zoneAtNoon() {
  const hoursAhead = 12 - new Date().getUTCHours()
  // These names count the hours to Greenwich, not from there.
  return `Etc/GMT${hoursAhead > 0 ? '-' : '+'}${Math.abs(hoursAhead)}`
}

/**
 * The product in Chromium: a production build against the local service, both on ports of their
 * own, so that the tests run beside `npm start`.
 */
export default defineConfig({
  testDir: 'e2e',
  // Emptied before each run: what other tests leave lies beside it.
  outputDir: 'test-results/browser',
  fullyParallel: true,
  // A browser keeps more than one core at work. More of them only stand in each other's way.
  workers: Math.ceil(0.75 * availableParallelism()),
  // `npm test` names each that needed it.
  retries: 1,
  forbidOnly: !!process.env.CI,
  // A busy machine is slow, not broken.
  timeout: 180_000,
  // What nobody pushes is read again every half minute.
  expect: { timeout: 45_000 },
  reporter: 'list',
  projects: [
    // What they find is rare: a second try would hide it.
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
    // A tenth of the work is drawing what moves. Hasty players and those who wander see all of it.
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: {
      executablePath: join(__dirname, 'scripts/browserAside.sh'),
      env: { ...process.env, CHROMIUM: chromiumHere() },
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        // Pages live for seconds here: making their code faster takes longer than it saves.
        '--js-flags=--no-opt,--no-maglev,--single-threaded',
        // Nor does it pay to draw parts of them side by side, with all cores at work.
        '--num-raster-threads=1',
      ],
    },
    // Recording slows a test down by half.
    trace: 'on-first-retry',
  },
  webServer: [
    {
      command: 'tsx service/main.ts',
      url: `${SERVICE}/control/audit`,
      env: { PORT: portOf(SERVICE), TRADERS: '0', SPARSE: process.env.SPARSE ?? '' },
    },
    ...sitesFor(named).map(served),
  ],
})

function served({ folder, origin, settings }: (typeof SITES)[keyof typeof SITES]) {
  const serve = `node scripts/serve.mjs ${folder} ${portOf(origin)}`
  return {
    // `npm test` builds them beside its other checks.
    command: process.env.ARE_SITES_BUILT
      ? serve
      : `node scripts/build-web.mjs ${folder} && ${serve}`,
    url: origin,
    timeout: 240_000,
    env: settings,
  }
}
