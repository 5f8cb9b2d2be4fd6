/** Runs before the scripts: a part that comes later waits for the code that such parts share. */
;(() => {
  const first = '%FIRST%'.split(' ')
  let load
  let shared
  const withShared = address => {
    // Lost on the way, it is asked for again by the next part.
    shared ??= load('%LATER%').catch(error => {
      shared = undefined
      throw error
    })
    return shared.then(() => load(address))
  }
  Object.defineProperty(window, '__loadBundleAsync', {
    get: () =>
      load && (address => (first.includes(address.split('/').pop()) ? load : withShared)(address)),
    set: given => {
      load = given
    },
  })
})()
