/*
 * Compares the page files under `routes` with the keys of PAGE_TITLES in both directions, so a
 * missing title fails, and so does a leftover one.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { PAGE_TITLES } from './pageTitles'

test('every page has a title', () => {
  const pages = readdirSync('routes', { recursive: true, encoding: 'utf8' })
    .filter(file => file.endsWith('.tsx') && !file.endsWith('_layout.tsx'))
    // Pages that only redirect need no title.
    .filter(file => !readFileSync(`routes/${file}`, 'utf8').includes('<Redirect'))
    .map(file => file.replace('.tsx', ''))
  expect(new Set(Object.keys(PAGE_TITLES))).toEqual(new Set(pages))
})
