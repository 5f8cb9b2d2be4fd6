const { createHash } = require('node:crypto')
const { mkdirSync, readFileSync, writeFileSync } = require('node:fs')
const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')
const { findDeclaringModule } = require('./scripts/directImports')

const config = getDefaultConfig(__dirname)

// Run each module when it is first used, not when the app starts, so that the first content appears sooner.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
})

// Discard all cached modules when the plugin that rewrites their imports has changed.
config.cacheVersion = readFileSync(require.resolve('./scripts/directImports'), 'utf8')

const SETTINGS = path.join(__dirname, 'settings.ts')
const settingsOfBuild = copyForSettings()

/**
 * Copies `settings.ts` under a name of its own for each set of environment variables, because Metro compiles
 * their values into the file, and would use the cached result even when they have changed.
 */
function copyForSettings() {
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
  const copy = `${readFileSync(SETTINGS, 'utf8')}// ${JSON.stringify(settings.sort())}\n`
  const folder = path.join(__dirname, '.expo/settings')
  const file = path.join(folder, `${createHash('sha1').update(copy).digest('hex')}.ts`)
  mkdirSync(folder, { recursive: true })
  writeFileSync(file, copy)
  return file
}

// These folders are never part of the bundle.
const excludedFolders = ['service', 'e2e', 'dist', 'android'].map(folder =>
  path.join(__dirname, folder),
)
config.resolver.blockList = excludedFolders.map(folder => new RegExp(`^${escapeRegExp(folder)}/.*`))

function escapeRegExp(text) {
  return text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
}

// In browsers, smaller modules from `platform/browser` replace these, because the browser itself does most of
// their work.
const BROWSER_MODULES = {
  'react-native-svg': 'svg',
  'expo-image': 'image',
  '../createLucideIcon.mjs': 'createIcon',
  // Replaced because the app manages the browser's history itself, in `platform/backNavigation`.
  './useLinking': 'useLinking',
  // Only browsers load the code of each page separately, and so need something to show meanwhile.
  './views/SuspenseFallback': 'SuspenseFallback',
  'react-native-web/dist/exports/useWindowDimensions': 'useWindowDimensions',
}

// This is an internal module of the router. If a new version no longer has it, the build fails here.
// Otherwise, the replacement above would silently stop working.
require.resolve('expo-router/build/fork/useLinking')

const resolveRequest = config.resolver.resolveRequest
config.resolver.resolveRequest = (context, name, platform) => {
  const replacement = platform === 'web' && BROWSER_MODULES[name]
  if (replacement) {
    const filePath = path.join(__dirname, 'platform/browser', `${replacement}.tsx`)
    return { type: 'sourceFile', filePath }
  }
  // The animation library's ready-made animations: the app uses only its own.
  if (/^\.\/default(Animations|Transitions)/.test(name)) return { type: 'empty' }
  const found = (resolveRequest ?? context.resolveRequest)(
    context,
    findDeclaringModule(name) ?? name,
    platform,
  )
  return found.filePath === SETTINGS && !context.dev
    ? { type: 'sourceFile', filePath: settingsOfBuild }
    : found
}

module.exports = config
