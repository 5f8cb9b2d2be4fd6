/** An Expo config plugin that allows plain HTTP, which Android blocks, in builds whose services use it. */
const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins')

module.exports = (config, { origins }) => {
  if (!origins.some(origin => origin.startsWith('http:'))) return config
  return withAndroidManifest(config, build => {
    const { $: application } = AndroidConfig.Manifest.getMainApplicationOrThrow(build.modResults)
    application['android:usesCleartextTraffic'] = 'true'
    return build
  })
}
