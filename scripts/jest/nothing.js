/** Stands for a library whose functions are called, but of which nothing is ever drawn. */
module.exports = new Proxy({}, { get: () => () => undefined })
