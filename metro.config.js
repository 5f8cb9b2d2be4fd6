const { readFileSync } = require('node:fs')
const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')
const { findHome } = require('./scripts/directImports')

const config = getDefaultConfig(__dirname)

// A module runs when it is first used, not when the app starts: the first text shows sooner.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
})

// Build settings are written into the modules, so a build with others may not reuse them; nor may one
// with another way of writing imports.
config.cacheVersion = JSON.stringify([
  Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
  readFileSync(require.resolve('./scripts/directImports'), 'utf8'),
])

// The local service shares the repository, but never the bundle.
const outside = ['service', 'e2e', 'dist', 'android'].map(folder => path.join(__dirname, folder))
config.resolver.blockList = outside.map(folder => new RegExp(`^${escapeText(folder)}/.*`))

function escapeText(text) {
  return text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
}

// What browsers draw by themselves needs no library.
const DRAWN_BY_BROWSERS = {
  'react-native-svg': 'svg',
  'expo-image': 'image',
  '../createLucideIcon.mjs': 'createIcon',
}

// The animation library brings a hundred ready-made entrances and exits. The app has its own few.
const resolveRequest = config.resolver.resolveRequest
config.resolver.resolveRequest = (context, name, platform) => {
  const standIn = platform === 'web' && DRAWN_BY_BROWSERS[name]
  if (standIn) {
    const filePath = path.join(__dirname, 'platform/browser', `${standIn}.tsx`)
    return { type: 'sourceFile', filePath }
  }
  if (/^\.\/default(Animations|Transitions)/.test(name)) return { type: 'empty' }
  return (resolveRequest ?? context.resolveRequest)(context, findHome(name) ?? name, platform)
}

module.exports = config
