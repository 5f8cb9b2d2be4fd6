/**
 * Which files have called: expo's mocks ask that for each module of the system. By itself the library looks
 * up every line in its source map, which took a tenth of the time of all tests.
 */
module.exports = {
  getSync() {
    const { prepareStackTrace } = Error
    Error.prepareStackTrace = (_error, calls) => calls
    const calls = new Error().stack
    Error.prepareStackTrace = prepareStackTrace
    return calls.map(call => ({ fileName: call.getFileName() ?? '' }))
  },
}
