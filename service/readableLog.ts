import type { Log } from '@quorvex/service/app'

const ERROR = 50

type LogLine = { level: number; msg?: string; path?: string; stack?: string; err?: Error }

/** Prints warnings and errors as plain text, for a developer who reads them in the terminal. */
export function readableLog(print: (text: string) => void): Log {
  return {
    level: 'warn',
    write(line) {
      const { level, msg, path, err, stack = err?.stack } = JSON.parse(line) as LogLine
      const kind = level >= ERROR ? 'Error' : 'Warning'
      print(`${path ? `${kind} in ${path}` : kind} · ${stack ?? msg}`)
    },
  }
}
