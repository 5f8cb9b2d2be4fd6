module.exports = api => {
  const platform = api.caller(caller => caller?.platform)
  const isForTests = api.env('test')
  return {
    presets: ['babel-preset-expo'],
    // Not for tests: they mock whole folders by their `index.ts`, which this plugin bypasses.
    plugins: isForTests ? [] : [[require.resolve('./scripts/directImports.js'), { platform }]],
  }
}
