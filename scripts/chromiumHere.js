const { existsSync } = require('node:fs')
const { delimiter, join } = require('node:path')

/** Debian's packages for browser tests. Tests take half as long with the first as with the second. */
const FOR_TESTS = ['chromium-headless-shell', 'chromium']

/** Returns the path of an installed Chromium: the variable `CHROMIUM`, or the first one on the `PATH`. */
function chromiumHere(packages = FOR_TESTS) {
  return process.env.CHROMIUM ?? onPath([...packages, 'chromium-browser', 'google-chrome'])
}

function onPath(names) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap(name => folders.map(folder => join(folder, name))).find(existsSync)
}

module.exports = { FOR_TESTS, chromiumHere, onPath }
