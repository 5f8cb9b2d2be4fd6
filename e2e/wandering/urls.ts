import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { Chance } from './random'

/** The path of every page, as its route file names it, such as "/markets/[contest_id]". */
const PATHS = readdirSync('routes', { recursive: true, encoding: 'utf8' })
  .filter(file => file.endsWith('.tsx') && !/(_layout|\+not-found)\.tsx$/.test(file))
  .map(file => join('/', file.replace(/\.tsx$/, '').replace(/\([^)]*\)\/?/g, '')))
  .map(address => address.replace(/\/index$/, '') || '/')

/** Possible values for the parameters of paths, keyed by the parameter, or by "parent/parameter". */
export type PathValues = Record<string, string[]>

/**
 * Returns the URL of a random page, or of one with this path. A parameter without known values gets an ID
 * that doesn't exist.
 */
export function randomUrl(chance: Chance, names: PathValues, form = chance.pick(PATHS)): string {
  return form.replace(/([^/]+)\/\[(\w+)\]/g, (_all, parent, param) => {
    const known = names[`${parent}/${param}`] ?? names[param] ?? []
    const name = known.length > 0 && chance.happens(0.95) ? chance.pick(known) : '987654321'
    return `${parent}/${encodeURIComponent(name)}`
  })
}
