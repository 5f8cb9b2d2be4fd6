/**
 * The part of the app's configuration that depends on build settings; the rest is in app.json.
 * `EXPO_PUBLIC_APP_ROOT=gallery/routes` builds the design system's gallery instead of the app.
 */
const { require: load } = require('tsx/cjs/api')
const { IMAGE_HOST, LINKS_ORIGIN, PROXY_ORIGIN, WEB_ORIGIN } = load('./settings.ts', __filename)

const {
  EXPO_PUBLIC_APP_ROOT,
  GOOGLE_SERVICES_FILE,
  PUSH_PROJECT_ID,
  UPDATES_CERTIFICATE,
  UPDATES_URL,
} = process.env

/** Paths of the links that players share. Android opens them in the app. */
const SHARED_PATHS = ['/s/', '/join/', '/social/order/']

module.exports = ({ config }) => ({
  ...config,
  plugins: [
    ...config.plugins.map(plugin =>
      EXPO_PUBLIC_APP_ROOT && plugin[0] === 'expo-router'
        ? ['expo-router', { ...plugin[1], root: EXPO_PUBLIC_APP_ROOT }]
        : plugin,
    ),
    ['./scripts/withPlainHttp', { origins: [PROXY_ORIGIN, LINKS_ORIGIN, IMAGE_HOST] }],
    './scripts/withRequestsOnce',
  ],
  android: {
    ...config.android,
    googleServicesFile: GOOGLE_SERVICES_FILE,
    intentFilters: [sharedLinks(new URL(WEB_ORIGIN))],
  },
  updates: UPDATES_URL ? signedUpdates() : undefined,
  extra: { eas: { projectId: PUSH_PROJECT_ID } },
})

function sharedLinks({ protocol, hostname: host, port }) {
  const scheme = protocol.replace(':', '')
  return {
    action: 'VIEW',
    category: ['BROWSABLE', 'DEFAULT'],
    autoVerify: scheme === 'https',
    data: SHARED_PATHS.map(pathPrefix => ({ scheme, host, ...(port && { port }), pathPrefix })),
  }
}

/**
 * Returns settings that accept only signed updates. Otherwise, anybody who gains control of the update URL
 * could run any code in the players' apps.
 */
function signedUpdates() {
  if (!UPDATES_CERTIFICATE) throw new Error('UPDATES_URL needs UPDATES_CERTIFICATE')
  return {
    url: UPDATES_URL,
    codeSigningCertificate: UPDATES_CERTIFICATE,
    codeSigningMetadata: { keyid: 'main', alg: 'rsa-v1_5-sha256' },
  }
}
