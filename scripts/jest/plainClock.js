/** The ready-made one remembers each time that it was read, which React does for every view it draws. */
globalThis.performance.now = () => Date.now()
