/**
 * `npm test`: runs every check, and installs missing packages first. Prints one line for a check that passes,
 * and the whole output of one that fails. `npm test back.spec` runs only the test files whose path contains
 * that text.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import {
  checkNode,
  exitWithError,
  findChromium,
  installPackages,
  root,
  runInBackground,
} from './tools.mjs'

/** These tests show prices, balances and contests. They also run with responses in which numbers are text. */
const SPARSE_TESTS = ['trading.spec.ts', 'contests.spec.ts']

const JEST = join(root, 'node_modules/jest/bin/jest.js')
const RESULTS = join(root, 'test-results')
const COMPILED_CODE = join(root, 'node_modules/.cache/jest')

/**
 * Settings for Node's garbage collector. Rendering creates many short-lived objects, so more space for them
 * saves a sixth of the time. Collecting them in parallel threads doesn't help, because all cores are busy
 * already.
 */
const GARBAGE_COLLECTION = ['--max-semi-space-size=64', '--no-parallel-scavenge']

const total = { passed: 0, failed: 0, skipped: 0 }
/**
 * Names of the tests that passed only when they were retried. They are printed last, so that nobody overlooks
 * them.
 */
const flakyTests = []

for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1))

checkNode()
const names = process.argv.slice(2)
// Chromium is installed at the same time as the packages.
const chromiumInstalled = names.length === 0 && findChromium()
installPackages()

if (names.length > 0) await runNamed()
else {
  await runAll()
}

const { passed, failed, skipped } = total
console.log(`\n${passed} passed, ${failed} failed${skipped ? `, ${skipped} skipped` : ''}`)
const flakyReport = flakyTests.map(name => `! Passed only at the second try: ${name}\n`).join('')
process.stdout.write(flakyReport)
writeFileSync(join(RESULTS, 'second-tries.txt'), flakyReport)
process.exit(failed ? 1 : 0)

/**
 * Runs all checks at the same time. The tests that play through the app in Node mostly wait for responses,
 * which leaves the cores to the browsers.
 */
async function runAll() {
  await Promise.all([
    Promise.all([buildSites([]), chromiumInstalled]).then(async ([areBuilt]) => {
      if (!areBuilt) return
      await runBrowserTests('The app in browsers')
      // In a folder of its own, because Playwright would delete the traces of the tests above.
      const args = ['--output=test-results/sparse', ...SPARSE_TESTS]
      await runBrowserTests('The app with minimal responses', args, { SPARSE: '1' })
    }),
    check('Formatting and lint', 'biome', ['ci', '--error-on-warnings']),
    check('Types', 'tsc', ['--noEmit']),
    compileApp().then(() =>
      runJest('Rules, components and the app as Android runs it', ['--ignoreProjects', 'service']),
    ),
    runJest('Rules of the service', ['--selectProjects', 'service']),
  ])
}

async function runNamed() {
  const browserTests = readdirSync(join(root, 'e2e'))
    .map(file => `e2e/${file}`)
    .filter(file => file.endsWith('.spec.ts') && names.some(name => file.includes(name)))
  const { output } = await runInBackground('jest', ['--listTests', ...names])
  const hasOthers = output.trim() !== ''
  if (browserTests.length === 0 && !hasOthers)
    exitWithError(`No test file is called ${names.join(' or ')}.`)
  await Promise.all([
    hasOthers && compileApp().then(() => runJest('Other tests', names)),
    browserTests.length > 0 &&
      buildSites(browserTests).then(
        areBuilt => areBuilt && runBrowserTests('The app in browsers', browserTests),
      ),
  ])
}

/** Builds the sites for the browser tests, one after the other, because each build uses all free cores. */
async function buildSites(files) {
  // Imported here, because `installPackages` has to run first.
  const { tsImport } = await import('tsx/esm/api')
  const { sitesFor } = await tsImport('../e2e/sites.ts', import.meta.url)
  for (const { title, folder, settings } of sitesFor(files)) {
    const args = ['scripts/build-web.mjs', folder]
    if (!(await check(`Build of ${title}`, 'node', args, { env: settings, isUrgent: true })))
      return false
  }
  return true
}

async function runBrowserTests(title, args = [], settings = {}) {
  const report = join(RESULTS, `${title.replaceAll(' ', '-')}.json`)
  const CHROMIUM = await findChromium()
  await check(title, 'playwright', ['test', '--reporter=dot,json', ...args], {
    env: { ...settings, CHROMIUM, ARE_SITES_BUILT: '1', PLAYWRIGHT_JSON_OUTPUT_NAME: report },
    report,
    count: countBrowserTests,
  })
}

/**
 * Compiles the app's code by running one test that loads all of it, unless it is cached. Otherwise all Jest
 * workers would compile the same files at the same time.
 */
async function compileApp() {
  if (!existsSync(COMPILED_CODE))
    await runInBackground('node', [...GARBAGE_COLLECTION, JEST, 'e2e/android/turning'], {
      isUrgent: true,
    })
}

function runJest(title, args) {
  const report = join(RESULTS, `${title.replaceAll(' ', '-')}.json`)
  const workers = `--maxWorkers=${availableParallelism()}`
  return check(
    title,
    'node',
    [
      ...GARBAGE_COLLECTION,
      JEST,
      workers,
      '--reporters=summary',
      '--json',
      `--outputFile=${report}`,
      ...args,
    ],
    { report, count: countJest },
  )
}

/** Runs a check and prints its result. It counts as one test, unless it writes a report about several. */
async function check(title, command, args, { env, isUrgent, report, count } = {}) {
  if (report) rmSync(report, { force: true })
  mkdirSync(RESULTS, { recursive: true })
  const start = Date.now()
  const { isPassed, output } = await runInBackground(command, args, { env, isUrgent })
  const seconds = Math.round((Date.now() - start) / 1_000)

  const tests =
    report && existsSync(report)
      ? count(JSON.parse(readFileSync(report, 'utf8')))
      : { passed: isPassed ? 1 : 0, failed: 0, skipped: 0 }
  // A run can also fail without a failed test, for example if it crashes.
  if (!isPassed) tests.failed ||= 1
  for (const outcome of Object.keys(total)) total[outcome] += tests[outcome]

  if (isPassed) console.log(`✓ ${title}: ${report ? `${tests.passed} tests, ` : ''}${seconds} s`)
  else console.log(`\n✗ ${title}: ${tests.failed} failed\n\n${output.trim()}\n`)
  return isPassed
}

function countJest(report) {
  for (const { fullName, status, invocations } of report.testResults.flatMap(
    file => file.assertionResults,
  )) {
    if (status === 'passed' && invocations > 1) flakyTests.push(fullName)
  }
  return {
    passed: report.numPassedTests,
    // A test file that fails to load counts as one failed test.
    failed: report.numFailedTests + report.numRuntimeErrorTestSuites,
    skipped: report.numPendingTests + report.numTodoTests,
  }
}

function countBrowserTests({ stats, suites }) {
  flakyTests.push(...flakyTestsIn(suites))
  return {
    passed: stats.expected + stats.flaky,
    failed: stats.unexpected,
    skipped: stats.skipped,
  }
}

function flakyTestsIn(suites = []) {
  return suites.flatMap(({ specs, suites: inner }) => [
    ...specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky')).map(nameOf),
    ...flakyTestsIn(inner),
  ])
}

function nameOf({ file, line, title }) {
  return `${file}:${line} ${title}`
}
