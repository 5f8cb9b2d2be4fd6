import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileOf } from './fileOf.mjs'

const folder = mkdtempSync(join(tmpdir(), 'sites-'))
for (const site of ['web', 'web-old']) {
  mkdirSync(join(folder, site, 'assets'), { recursive: true })
  for (const file of ['index.html', 'assets/a b.txt']) writeFileSync(join(folder, site, file), site)
}

afterAll(() => rmSync(folder, { recursive: true }))

test.each([
  ['a file of the site', '/assets/a%20b.txt?v=2', 'assets/a b.txt'],
  ['the page for an address of the app', '/markets/12', 'index.html'],
  ['the page for a folder', '/assets', 'index.html'],
  ['the page for what no address can be', '/%', 'index.html'],
  // Browsers resolve `..` before they send a URL, but other clients may not.
  ['nothing beside the site', '/../web-old/assets/a%20b.txt', 'index.html'],
  ['nothing beside the site, spelled otherwise', '..%2Fweb-old/assets/a%20b.txt', 'index.html'],
  // If it got `index.html` instead, the browser would run that as a script.
  ['nothing for a part that an earlier build had', '/_expo/static/js/web/old.js', undefined],
])('gives %s', (_what, url, file) => {
  expect(fileOf(join(folder, 'web'), url)).toBe(file && join(folder, 'web', file))
})
