const Sequencer = require('@jest/test-sequencer').default

const LONG = /\.walk\.tsx$|\.property\.test\.ts$|service\/\w+\.test\.ts$/

/**
 * Whoever begins last ends last: what takes long comes first. Jest goes by the times of an earlier run, and
 * without one by the size of the files, of which the walks through the app have the smallest.
 */
module.exports = class LongestFirst extends Sequencer {
  sort(tests) {
    const sorted = super.sort(tests)
    const isLong = ({ path }) => LONG.test(path)
    return [...sorted.filter(isLong), ...sorted.filter(test => !isLong(test))]
  }
}
