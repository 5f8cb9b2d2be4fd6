const Runtime = require('jest-runtime').default

const PACKAGES = '/node_modules/'

/** The source code of the packages by path, shared by all test files that run in this process. */
const sources = new Map()

/**
 * Jest's module runtime, but it reads the files of packages only once. Otherwise each test file reads about
 * 1,500 files again.
 */
module.exports = class extends Runtime {
  readFile(path) {
    const source = sources.get(path) ?? super.readFile(path)
    if (path.includes(PACKAGES)) sources.set(path, source)
    return source
  }
}
