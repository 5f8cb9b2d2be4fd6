const { createHash } = require('node:crypto')
const { readFileSync } = require('node:fs')
const { join, relative } = require('node:path')
const { createTransformer } = require('babel-jest').default

const root = join(__dirname, '../..')

/** All that decides how a file is translated, but the file itself. */
const SETTINGS = [
  'package-lock.json',
  'babel.config.js',
  'scripts/jest/babel.js',
  'scripts/jest/requireAtOnce.js',
]
const settings = hash(SETTINGS.map(file => readFileSync(join(root, file), 'utf8')))

/**
 * Babel, as Jest has it, except that each file is translated once for all tests of the app. By itself Jest
 * does it anew for every project of its configuration, and reads Babel's own for each file of each test.
 */
module.exports = {
  createTransformer(options) {
    const wishes = JSON.stringify(options)
    const getCacheKey = (text, file, { instrument }) =>
      hash([settings, wishes, relative(root, file), text, String(instrument)])
    return { ...createTransformer(options), getCacheKey, getCacheKeyAsync: undefined }
  },
}

function hash(parts) {
  const sum = createHash('sha1')
  for (const part of parts) sum.update(part).update('\0')
  return sum.digest('hex')
}
