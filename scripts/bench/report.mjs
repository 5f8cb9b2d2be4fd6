import { cpus, loadavg } from 'node:os'

const whole = value => Math.round(value).toLocaleString('en-US')
const ms = value => `${whole(value)} ms`
const percent = value => `${whole(value)} %`
const kilobytes = bytes => `${whole(bytes / 1_000)} kB`
const megabytes = bytes => `${(bytes / 1_000_000).toFixed(1)} MB`

/** The heap may grow by this factor, because its content changes all the time. */
const MAX_HEAP_GROWTH = 1.1

/**
 * Prints a table with one line per figure: the median, the lowest and the highest of its runs, and its
 * target.
 */
export function printReport({ slowdown, starts, tickets, crowds, streams, heap, pushes }) {
  const emptyApp = starts.map(start => start.emptyApp)
  const app = starts.map(start => start.app)
  const valuesOf = (results, name) => results.map(result => result[name])

  const rows = [
    ['', 'median', 'least', 'most', 'aim', ''],
    row('Empty app: first text', valuesOf(emptyApp, 'ms'), ms),
    row('Empty app: compressed script', valuesOf(emptyApp, 'bytes'), kilobytes),
    row('First priced cell', valuesOf(app, 'ms'), ms, { most: median(valuesOf(emptyApp, 'ms')) }),
    row('Compressed script before it', valuesOf(app, 'bytes'), kilobytes),
    row('Tap to ticket, still board', tickets.still, ms, { most: 100 }),
    row('Tap to ticket, prices streaming', tickets.streaming, ms, { most: 100 }),
    ...crowdRows('A contest', crowds.contest),
    ...crowdRows('A board', crowds.board),
    row('Price changes a second', valuesOf(streams, 'changesPerSecond'), whole, { least: 1_000 }),
    row('  frames a second', valuesOf(streams, 'framesPerSecond'), whole, { least: 60 }),
    row('  longest task', valuesOf(streams, 'longestTask'), ms, { most: 50 }),
    row('  tasks over 50 ms, in 10 s', valuesOf(streams, 'longTasks'), whole, { most: 0 }),
    row('Heap', [heap.before], megabytes),
    row(`  after ${whole(pushes)} pushes`, [heap.after], megabytes, {
      most: heap.before * MAX_HEAP_GROWTH,
    }),
  ]
  const widths = rows[0].map((_, column) => Math.max(...rows.map(cells => cells[column].length)))
  const lines = rows.map(cells =>
    cells
      .map((text, column) =>
        column === 0 ? text.padEnd(widths[column]) : text.padStart(widths[column]),
      )
      .join('  ')
      .trimEnd(),
  )
  console.log(`\n${lines.join('\n')}\n`)

  const [load, cores] = [loadavg()[0], cpus().length]
  console.log(`${cores} × ${cpus()[0].model}, slowed down ${slowdown} times.`)
  if (load > cores / 2) {
    console.log(
      `It was busy with other work (load ${load.toFixed(1)}): expect better figures at rest.`,
    )
  }
}

/**
 * Returns the lines about 1,000 players on one page: how many requests each sends, and how busy the service
 * and the page are.
 */
function crowdRows(page, { requestsPerMinute, serviceAtWork, pageAtWork }) {
  return [
    row(`${page} with 1,000 viewers: calls of each in a minute`, [requestsPerMinute], whole, {
      most: 29,
    }),
    row('  the service at work', [serviceAtWork], percent),
    row('  the page at work', [pageAtWork], percent),
  ]
}

function row(what, values, format, { most, least } = {}) {
  const middle = median(values)
  const target =
    most !== undefined ? `≤ ${format(most)}` : least !== undefined ? `≥ ${format(least)}` : ''
  // Compare the rounded values, as the table shows them: 59.97 frames count as 60.
  const isMissed = Math.round(middle) > most || Math.round(middle) < least
  return [
    what,
    format(middle),
    format(Math.min(...values)),
    format(Math.max(...values)),
    target,
    target && (isMissed ? 'missed' : 'met'),
  ]
}

function median(values) {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]
}
