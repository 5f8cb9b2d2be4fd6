const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// A module runs when it is first used, not when the app starts: the first text shows sooner.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
})

// The local service shares the repository, but never the bundle.
const outside = ['service', 'e2e', 'dist', 'android'].map(folder => path.join(__dirname, folder))
config.resolver.blockList = outside.map(folder => new RegExp(`^${escapeText(folder)}/.*`))

function escapeText(text) {
  return text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
}

module.exports = config
