const Runtime = require('jest-runtime').default

const PACKAGES = '/node_modules/'

/** What the packages say, for all test files that one process runs. */
const read = new Map()

/** Jest's own, except that a package is read once. By itself each test file reads 1,500 modules anew. */
module.exports = class extends Runtime {
  readFile(path) {
    const text = read.get(path) ?? super.readFile(path)
    if (path.includes(PACKAGES)) read.set(path, text)
    return text
  }
}
