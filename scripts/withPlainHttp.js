/** An Expo plugin. Android forbids plain HTTP, except in builds that reach their own services by it. */
const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins')

module.exports = (config, { origins }) => {
  if (!origins.some(origin => origin.startsWith('http:'))) return config
  return withAndroidManifest(config, build => {
    const { $: application } = AndroidConfig.Manifest.getMainApplicationOrThrow(build.modResults)
    application['android:usesCleartextTraffic'] = 'true'
    return build
  })
}
