/**
 * Babel, as Jest has it, except that each file is translated once for all tests of the app. By itself
 * Jest does it anew for every project of its configuration.
 */
const { createTransformer } = require('babel-jest').default

module.exports = {
  createTransformer(options) {
    const babel = createTransformer(options)
    const keyWithoutProject = (text, file, details) =>
      babel.getCacheKey(text, file, { ...details, configString: '' })
    return { ...babel, getCacheKey: keyWithoutProject, getCacheKeyAsync: undefined }
  },
}
