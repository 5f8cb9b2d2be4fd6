/**
 * Functions that the project's commands share. They use only Node's own modules, because they run before the
 * packages are installed.
 */
import { execFile, execFileSync, spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:net'
import { constants, setPriority } from 'node:os'
import { delimiter, join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { CHROMIUM_PACKAGES, findInstalledChromium, findOnPath } from './installedChromium.js'

export const root = fileURLToPath(new URL('..', import.meta.url))

const INSTALLED_LOCK = join(root, 'node_modules', '.installed-lock')
const MIN_NODE = [20, 19, 4]

/** Ends the command with one sentence that says what to do. */
export function exitWithError(message) {
  console.error(`\n${message}`)
  process.exit(1)
}

export function checkNode() {
  const version = process.versions.node.split('.').map(Number)
  const difference = MIN_NODE.map((part, index) => version[index] - part).find(Boolean) ?? 0
  if (difference < 0) {
    exitWithError(
      `Node ${MIN_NODE.join('.')} or newer is needed; this is ${process.versions.node}.`,
    )
  }
}

/** Installs the packages of the lock file, unless that has been done already. */
export function installPackages() {
  const lock = createHash('sha256').update(readFileSync(join(root, 'package-lock.json')))
  const lockHash = lock.digest('hex')
  if (existsSync(INSTALLED_LOCK) && readFileSync(INSTALLED_LOCK, 'utf8') === lockHash) return
  console.log('Installing packages …')
  try {
    execFileSync('npm', ['ci', '--prefer-offline', '--no-audit', '--no-fund', '--loglevel=error'], {
      cwd: root,
      stdio: 'inherit',
    })
  } catch {
    exitWithError('The packages could not be installed: check the connection to the npm registry.')
  }
  writeFileSync(INSTALLED_LOCK, lockHash)
}

/**
 * Returns the path of an installed Chromium. If there is none, installs the first of these packages, which
 * works only as root on Debian.
 */
export async function findChromium(packages = CHROMIUM_PACKAGES) {
  const found = findInstalledChromium(packages)
  if (found) return found
  if (process.getuid?.() === 0 && findOnPath(['apt-get'])) {
    console.log('Installing Chromium …')
    const install = `apt-get update -qq && apt-get install -y -qq ${packages[0]}`
    try {
      await promisify(execFile)('sh', ['-c', install])
    } catch {
      // Ignore the error: if Chromium is still missing, the message below says what to do.
    }
  }
  return (
    findInstalledChromium(packages) ??
    exitWithError('The browser tests need Chromium: install it, or set CHROMIUM to where it is.')
  )
}

/** Ends the command if the port is taken. `variable` is the environment variable that sets the port, if any. */
export async function checkPort(port, owner, variable) {
  const free = await new Promise(resolve => {
    const probe = createServer()
    probe.once('error', () => resolve(false))
    probe.listen(port, () => probe.close(() => resolve(true)))
  })
  if (free) return
  const otherPort = variable ? `, or set ${variable} to another port` : ''
  exitWithError(
    `Port ${port} is in use: ${owner} needs it. Stop what runs there${otherPort}, and try again.`,
  )
}

/**
 * Checks the ports of the local service (`PORT`) and the app (`APP_PORT`), and returns them. Whatever is
 * built or started after this reaches the service and the app there.
 */
export async function choosePorts() {
  const { env } = process
  const servicePort = Number(env.PORT || 4000)
  const appPort = Number(env.APP_PORT || 8081)
  await checkPort(servicePort, 'the local service', 'PORT')
  await checkPort(appPort, 'the app', 'APP_PORT')
  env.EXPO_PUBLIC_PROXY_ORIGIN ||= `http://localhost:${servicePort}`
  env.EXPO_PUBLIC_WEB_ORIGIN ||= `http://localhost:${appPort}`
  return { servicePort: String(servicePort), appPort: String(appPort) }
}

/**
 * Runs a command of an installed package, and resolves when it has finished. If it fails, this process exits
 * as well.
 */
export function run(command, args, options) {
  return new Promise(resolve => {
    const child = start(command, args, options)
    child.once('exit', code => {
      if (code === 0) return resolve()
      process.exit(code ?? 1)
    })
  })
}

/**
 * Runs a command without printing anything, and returns whether it passed and what it printed. It gets a low
 * CPU priority, unless it is urgent because other checks wait for it.
 */
export function runInBackground(command, args, { env, isUrgent } = {}) {
  return new Promise(resolve => {
    const child = start(command, args, { env, stdio: ['ignore', 'pipe', 'pipe'] })
    if (!isUrgent && child.pid) setPriority(child.pid, constants.priority.PRIORITY_BELOW_NORMAL)
    let output = ''
    for (const stream of [child.stdout, child.stderr]) {
      stream.setEncoding('utf8').on('data', text => {
        output += text
      })
    }
    child.once('close', code => resolve({ isPassed: code === 0, output }))
  })
}

const childProcesses = new Set()
process.once('exit', () => {
  // On SIGINT, as after Ctrl-C, Playwright stops the servers that it has started.
  for (const child of childProcesses) child.kill('SIGINT')
})

const QUIET = ['ignore', 'ignore', 'inherit']

/** Starts a command, and stops it when this process exits. With `quiet`, it prints only errors. */
export function start(command, args, { env = {}, folder = '.', quiet = false, stdio } = {}) {
  const packages = join(root, 'node_modules', '.bin')
  const child = spawn(command === 'node' ? process.execPath : join(packages, command), args, {
    cwd: join(root, folder),
    stdio: stdio ?? (quiet ? QUIET : 'inherit'),
    env: { ...process.env, ...env, PATH: packages + delimiter + process.env.PATH },
  })
  childProcesses.add(child)
  child.once('exit', () => childProcesses.delete(child))
  return child
}

/** Waits until a server that was just started responds. */
export async function waitForServer(server, origin) {
  while (server.exitCode === null) {
    const isUp = await fetch(origin).then(
      () => true,
      () => false,
    )
    if (isUp) return
    await wait(100)
  }
  exitWithError(`Nothing answers on ${origin}.`)
}

/** Keeps running until Ctrl-C, or until one of these child processes ends, and then stops all child processes. */
export function runUntilOneEnds(children) {
  const stopAll = () => {
    for (const child of childProcesses) child.kill('SIGTERM')
  }
  process.once('SIGINT', stopAll)
  process.once('SIGTERM', stopAll)
  for (const child of children) child.once('exit', stopAll)
}
