/** Mocks a library whose functions are called but whose components are never rendered. */
module.exports = new Proxy({}, { get: () => () => undefined })
