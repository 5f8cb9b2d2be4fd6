/**
 * An Expo plugin. Android forbids plain HTTP, except with the hosts that an app names: here those of
 * the build's own settings. Debug builds may use any, because the bundler's address changes.
 */
const { join } = require('node:path')
const { AndroidConfig, withAndroidManifest, withDangerousMod, XML } = require('expo/config-plugins')

const ALLOWED = { $: { cleartextTrafficPermitted: 'true' } }

module.exports = (config, { origins }) => {
  const plain = origins
    .map(origin => new URL(origin))
    .filter(({ protocol }) => protocol === 'http:')
  if (plain.length === 0) return config

  const domain = [...new Set(plain.map(({ hostname }) => hostname))]
  const rules = {
    main: { 'domain-config': { ...ALLOWED, domain } },
    debug: { 'base-config': ALLOWED },
    debugOptimized: { 'base-config': ALLOWED },
  }
  const withRules = withDangerousMod(config, [
    'android',
    async build => {
      const { platformProjectRoot } = build.modRequest
      for (const [variant, rule] of Object.entries(rules)) {
        await XML.writeXMLAsync({
          path: join(platformProjectRoot, `app/src/${variant}/res/xml/network_security_config.xml`),
          xml: { 'network-security-config': rule },
        })
      }
      return build
    },
  ])
  return withAndroidManifest(withRules, build => {
    const { $: application } = AndroidConfig.Manifest.getMainApplicationOrThrow(build.modResults)
    application['android:networkSecurityConfig'] = '@xml/network_security_config'
    return build
  })
}
