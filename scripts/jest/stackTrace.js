/**
 * Mocks `stacktrace-js`, with which Expo's Jest preset finds out which files call its mocks. The original
 * looks up every stack frame in a source map, which took a tenth of the time of all tests.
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
