/*
 * Checks which path `fileOf` returns for a URL, using real files in a temporary folder that is
 * deleted after the last test.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileOf } from './fileOf.mjs'

const folder = mkdtempSync(join(tmpdir(), 'sites-'))
// `web-old` must really exist next to `web`: otherwise the cases with `..` would get `index.html`
// merely because the file is missing, even if `fileOf` didn't compare paths.
for (const site of ['web', 'web-old']) {
  mkdirSync(join(folder, site, 'assets'), { recursive: true })
  for (const file of ['index.html', 'assets/a b.txt']) writeFileSync(join(folder, site, file), site)
}

afterAll(() => rmSync(folder, { recursive: true }))

test.each([
  ['a URL of a file gets that file', '/assets/a%20b.txt?v=2', 'assets/a b.txt'],
  ['a URL of one of the app’s pages gets index.html', '/markets/12', 'index.html'],
  ['a URL of a folder gets index.html', '/assets', 'index.html'],
  ['a malformed URL gets index.html', '/%', 'index.html'],
  // Browsers resolve `..` before they send a URL, but other clients may not.
  [
    'a URL with `..` can’t read files outside the site',
    '/../web-old/assets/a%20b.txt',
    'index.html',
  ],
  [
    'a URL with an encoded slash after `..` can’t read files outside the site',
    '..%2Fweb-old/assets/a%20b.txt',
    'index.html',
  ],
  // If it got `index.html` instead, the browser would run that as a script.
  [
    'a URL of a script that only an earlier build had gets nothing',
    '/_expo/static/js/web/old.js',
    undefined,
  ],
])('%s', (_promise, url, file) => {
  // An expected undefined is passed on as it is, because `join` throws for anything but strings.
  expect(fileOf(join(folder, 'web'), url)).toBe(file && join(folder, 'web', file))
})
