import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { Chance } from './random'

/** Every address that the app has, as its route files name them: "/markets/[contest_id]". */
const ADDRESSES = readdirSync('routes', { recursive: true, encoding: 'utf8' })
  .filter(file => file.endsWith('.tsx') && !/(_layout|\+not-found)\.tsx$/.test(file))
  .map(file => join('/', file.replace(/\.tsx$/, '').replace(/\([^)]*\)\/?/g, '')))
  .map(address => address.replace(/\/index$/, '') || '/')

/** What can stand in an address, by the name that its route gives it. */
export type Names = Record<string, string[]>

/** A random page, or one at an address of this form. What nobody has a name for is sought in vain. */
export function somePlace(chance: Chance, names: Names, form = chance.pick(ADDRESSES)): string {
  return form.replace(/([^/]+)\/\[(\w+)\]/g, (_all, parent, param) => {
    const known = names[`${parent}/${param}`] ?? names[param] ?? []
    const name = known.length > 0 && chance.happens(0.95) ? chance.pick(known) : '987654321'
    return `${parent}/${encodeURIComponent(name)}`
  })
}
