/**
 * The app's settings are in app.json. `APP_ROOT=gallery/routes` builds the design system's gallery in the
 * app's place.
 */
module.exports = ({ config }) => {
  const root = process.env.APP_ROOT
  if (!root) return config
  return {
    ...config,
    plugins: config.plugins.map(plugin =>
      plugin[0] === 'expo-router' ? ['expo-router', { ...plugin[1], root }] : plugin,
    ),
  }
}
