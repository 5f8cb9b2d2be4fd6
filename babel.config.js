module.exports = api => {
  const platform = api.caller(caller => caller?.platform)
  const isForTests = api.env('test')
  return {
    presets: ['babel-preset-expo'],
    // Tests replace whole folders by their index.
    plugins: isForTests ? [] : [[require.resolve('./scripts/directImports.js'), { platform }]],
  }
}
