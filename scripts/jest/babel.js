const { createHash } = require('node:crypto')
const { readFileSync } = require('node:fs')
const { join, relative } = require('node:path')
const { createTransformer } = require('babel-jest').default

const root = join(__dirname, '../..')

/** Files that influence how every file is compiled. Their content is part of each cache key. */
const SETTINGS_FILES = [
  'package-lock.json',
  'babel.config.js',
  'scripts/jest/babel.js',
  'scripts/jest/importToRequire.js',
]
const settingsHash = hash(SETTINGS_FILES.map(file => readFileSync(join(root, file), 'utf8')))

/**
 * Jest's own Babel transformer with a simpler cache key, so that all of Jest's projects share the compiled
 * files. The original key differs between projects, and needs Babel's configuration to be loaded for every
 * file.
 */
module.exports = {
  createTransformer(options) {
    const optionsText = JSON.stringify(options)
    const getCacheKey = (text, file, { instrument }) =>
      hash([settingsHash, optionsText, relative(root, file), text, String(instrument)])
    return { ...createTransformer(options), getCacheKey, getCacheKeyAsync: undefined }
  },
}

function hash(parts) {
  const sum = createHash('sha1')
  for (const part of parts) sum.update(part).update('\0')
  return sum.digest('hex')
}
