module.exports = api => {
  // Only browsers load the app in parts.
  const isForWeb = api.caller(caller => caller?.platform === 'web')
  return {
    presets: ['babel-preset-expo'],
    plugins: isForWeb ? [require.resolve('./scripts/directImports.js')] : [],
  }
}
