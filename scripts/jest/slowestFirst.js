const Sequencer = require('@jest/test-sequencer').default

const SLOW_TESTS = /\.walk\.tsx$|\.property\.test\.ts$|service\/\w+\.test\.ts$/

/**
 * Runs the slowest test files first, so that no worker is still busy with one after the others have finished.
 * Jest sorts by the durations of the last run, or by file size if there are none, but the tests that play
 * through the app are small files.
 */
module.exports = class SlowestFirst extends Sequencer {
  sort(tests) {
    const sorted = super.sort(tests)
    const isSlow = ({ path }) => SLOW_TESTS.test(path)
    return [...sorted.filter(isSlow), ...sorted.filter(test => !isSlow(test))]
  }
}
