/**
 * `npm test`: every check, from a fresh checkout. What passes is told in a line, what fails with all
 * that it said. `npm test back.spec` runs the tests alone whose file is called so.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { checkNode, findChromium, installPackages, root, runAside, stop } from './tools.mjs'

const JEST = join(root, 'node_modules/jest/bin/jest.js')
const RESULTS = join(root, 'test-results')
const TRANSLATED = join(root, 'node_modules/.cache/jest')

/**
 * Drawing and laying out leaves much behind at once: with room for it, a sixth less is spent on tidying up.
 * With every core at work already, more threads for that only stand in each other's way.
 */
const TIDYING = ['--max-semi-space-size=64', '--no-parallel-scavenge']

const total = { passed: 0, failed: 0, skipped: 0 }
/** Those that passed only at their second try. Told last, so that nobody overlooks them. */
const lucky = []

for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1))

checkNode()
const names = process.argv.slice(2)
// Comes while the packages do.
const browser = names.length === 0 && findChromium()
installPackages()

if (names.length > 0) await runNamed()
else {
  await runAll()
}

const { passed, failed, skipped } = total
console.log(`\n${passed} passed, ${failed} failed${skipped ? `, ${skipped} skipped` : ''}`)
const told = lucky.map(name => `! Passed only at the second try: ${name}\n`).join('')
process.stdout.write(told)
writeFileSync(join(RESULTS, 'second-tries.txt'), told)
process.exit(failed ? 1 : 0)

/** Whoever walks through the app on Node mostly waits for answers: meanwhile browsers take the cores. */
async function runAll() {
  await Promise.all([
    Promise.all([buildSites([]), browser]).then(
      ([areBuilt]) => areBuilt && runBrowserTests('The app in browsers'),
    ),
    check('Formatting and lint', 'biome', ['ci', '--error-on-warnings']),
    check('Types', 'tsc', ['--noEmit']),
    translate().then(() =>
      runJest('Rules, components and the app as Android runs it', ['--ignoreProjects', 'service']),
    ),
    runJest('Rules of the service', ['--selectProjects', 'service']),
  ])
}

async function runNamed() {
  const browserTests = readdirSync(join(root, 'e2e'))
    .map(file => `e2e/${file}`)
    .filter(file => file.endsWith('.spec.ts') && names.some(name => file.includes(name)))
  const { output } = await runAside('jest', ['--listTests', ...names])
  const hasOthers = output.trim() !== ''
  if (browserTests.length === 0 && !hasOthers) stop(`No test file is called ${names.join(' or ')}.`)
  await Promise.all([
    hasOthers && translate().then(() => runJest('Other tests', names)),
    browserTests.length > 0 &&
      buildSites(browserTests).then(
        areBuilt => areBuilt && runBrowserTests('The app in browsers', browserTests),
      ),
  ])
}

/** What the browser tests open, one after the other: each build takes all the cores it gets. */
async function buildSites(files) {
  // Not before the packages are here.
  const { tsImport } = await import('tsx/esm/api')
  const { sitesFor } = await tsImport('../e2e/sites.ts', import.meta.url)
  for (const { title, folder, settings } of sitesFor(files)) {
    const args = ['scripts/build-web.mjs', folder]
    if (!(await check(`Build of ${title}`, 'node', args, { env: settings, isUrgent: true })))
      return false
  }
  return true
}

async function runBrowserTests(title, chosen = []) {
  const report = join(RESULTS, `${title.replaceAll(' ', '-')}.json`)
  const CHROMIUM = await findChromium()
  await check(title, 'playwright', ['test', '--reporter=dot,json', ...chosen], {
    env: { CHROMIUM, ARE_SITES_BUILT: '1', PLAYWRIGHT_JSON_OUTPUT_NAME: report },
    report,
    count: countBrowserTests,
  })
}

/**
 * One look at the whole app has it translated. All tests at once would each do that for themselves: only the
 * service's, which know nothing of it, run meanwhile.
 */
async function translate() {
  if (!existsSync(TRANSLATED))
    await runAside('node', [...TIDYING, JEST, 'e2e/android/turning'], { isUrgent: true })
}

function runJest(title, chosen) {
  const report = join(RESULTS, `${title.replaceAll(' ', '-')}.json`)
  const workers = `--maxWorkers=${availableParallelism()}`
  return check(
    title,
    'node',
    [
      ...TIDYING,
      JEST,
      workers,
      '--reporters=summary',
      '--json',
      `--outputFile=${report}`,
      ...chosen,
    ],
    { report, count: countJest },
  )
}

/** Counts as one test, unless it leaves a report of several. */
async function check(title, command, args, { env, isUrgent, report, count } = {}) {
  if (report) rmSync(report, { force: true })
  mkdirSync(RESULTS, { recursive: true })
  const start = Date.now()
  const { isPassed, output } = await runAside(command, args, { env, isUrgent })
  const seconds = Math.round((Date.now() - start) / 1_000)

  const tests =
    report && existsSync(report)
      ? count(JSON.parse(readFileSync(report, 'utf8')))
      : { passed: isPassed ? 1 : 0, failed: 0, skipped: 0 }
  // Also a run that broke off between its tests.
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
    if (status === 'passed' && invocations > 1) lucky.push(fullName)
  }
  return {
    passed: report.numPassedTests,
    // A file that can't be read has no tests to count.
    failed: report.numFailedTests + report.numRuntimeErrorTestSuites,
    skipped: report.numPendingTests + report.numTodoTests,
  }
}

function countBrowserTests({ stats, suites }) {
  lucky.push(...luckyOnes(suites))
  return {
    passed: stats.expected + stats.flaky,
    failed: stats.unexpected,
    skipped: stats.skipped,
  }
}

function luckyOnes(suites = []) {
  return suites.flatMap(({ specs, suites: inner }) => [
    ...specs.filter(({ tests }) => tests.some(({ status }) => status === 'flaky')).map(nameOf),
    ...luckyOnes(inner),
  ])
}

function nameOf({ file, line, title }) {
  return `${file}:${line} ${title}`
}
