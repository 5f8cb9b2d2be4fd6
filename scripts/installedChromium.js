const { existsSync } = require('node:fs')
const { delimiter, join } = require('node:path')

/** Debian's packages for browser tests. Tests take half as long with the first as with the second. */
const CHROMIUM_PACKAGES = ['chromium-headless-shell', 'chromium']

/** Returns the path of an installed Chromium: the variable `CHROMIUM`, or the first one on the `PATH`. */
function findInstalledChromium(packages = CHROMIUM_PACKAGES) {
  return process.env.CHROMIUM ?? findOnPath([...packages, 'chromium-browser', 'google-chrome'])
}

function findOnPath(names) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap(name => folders.map(folder => join(folder, name))).find(existsSync)
}

module.exports = {
  CHROMIUM_PACKAGES,
  findInstalledChromium,
  findOnPath,
}
