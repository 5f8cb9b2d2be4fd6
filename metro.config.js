const { createHash } = require('node:crypto')
const { mkdirSync, readFileSync, writeFileSync } = require('node:fs')
const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')
const { findHome } = require('./scripts/directImports')

const config = getDefaultConfig(__dirname)

// A module runs when it is first used, not when the app starts: the first text shows sooner.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
})

// Another way of writing imports makes other modules of the same files.
config.cacheVersion = readFileSync(require.resolve('./scripts/directImports'), 'utf8')

/**
 * The bundler keeps what it has made of a file, and doesn't see when the settings written into it are others.
 * So each set of them has a copy of that one file, and all builds share the rest.
 */
const SETTINGS = path.join(__dirname, 'settings.ts')
const settingsOfBuild = copyForSettings()

function copyForSettings() {
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
  const copy = `${readFileSync(SETTINGS, 'utf8')}// ${JSON.stringify(settings.sort())}\n`
  const folder = path.join(__dirname, '.expo/settings')
  const file = path.join(folder, `${createHash('sha1').update(copy).digest('hex')}.ts`)
  mkdirSync(folder, { recursive: true })
  writeFileSync(file, copy)
  return file
}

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
  // Theirs is the history, too.
  './useLinking': 'useLinking',
  // They alone fetch pages one by one.
  './views/SuspenseFallback': 'SuspenseFallback',
  'react-native-web/dist/exports/useWindowDimensions': 'useWindowDimensions',
}

// An inner module of the router: without it the build ends here, and nobody goes on with the router's history.
require.resolve('expo-router/build/fork/useLinking')

// The animation library brings a hundred ready-made entrances and exits. The app has its own few.
const resolveRequest = config.resolver.resolveRequest
config.resolver.resolveRequest = (context, name, platform) => {
  const standIn = platform === 'web' && DRAWN_BY_BROWSERS[name]
  if (standIn) {
    const filePath = path.join(__dirname, 'platform/browser', `${standIn}.tsx`)
    return { type: 'sourceFile', filePath }
  }
  if (/^\.\/default(Animations|Transitions)/.test(name)) return { type: 'empty' }
  const found = (resolveRequest ?? context.resolveRequest)(
    context,
    findHome(name) ?? name,
    platform,
  )
  return found.filePath === SETTINGS && !context.dev
    ? { type: 'sourceFile', filePath: settingsOfBuild }
    : found
}

module.exports = config
