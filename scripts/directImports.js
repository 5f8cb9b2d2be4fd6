/**
 * Makes an import from a folder's index load the module that declares the name, instead of everything that the
 * index exports. Otherwise browsers would load the code of all pages before they can show the first one, and
 * phones would run the clients of all services at start-up. In browsers, imports from `expo-router` get the
 * replacements in `platform/browser/router`, which work before the router itself has loaded.
 *
 * This takes two steps, because Metro caches Babel's output of a file until that file changes, even if an index
 * that it imports from has changed. So Babel only splits the imports, and `findHome` looks up the declaring
 * module in every build.
 */
const { existsSync, readFileSync, statSync } = require('node:fs')
const { dirname, join, relative } = require('node:path')

const ROOT = join(__dirname, '..')
const ALIAS = '@quorvex/'
const ROUTER = 'expo-router'
const ROUTER_AHEAD = join(ROOT, 'platform/browser/router.tsx')
const ONE_NAME = /^(.+)\?(\w+)$/

const NAMED = /export \{([^}]*)\} from ['"]([^'"]+)['"]/g
const ALL = /export \* from ['"]([^'"]+)['"]/g
const OWN = /export (?:async )?(?:function|const|class) (\w+)/g

/** The Babel plugin: splits an import from an index into one import per name, from `index?name`. */
module.exports = ({ types }) => ({
  visitor: {
    ImportDeclaration(path, { opts }) {
      const { source, specifiers, importKind } = path.node
      const index = indexOf(source.value)
      if (index === ROUTER_AHEAD && opts.platform !== 'web') return
      // A default or namespace import needs the whole index.
      if (importKind === 'type' || !specifiers[0]?.imported || !existsSync(index)) return
      path.replaceWithMultiple(
        specifiers.map(specifier => {
          const from = `${source.value}?${specifier.imported.name}`
          return types.importDeclaration([specifier], types.stringLiteral(from))
        }),
      )
    },
  },
})

/** For Metro: returns the module to load for `index?name`, or undefined for any other request. */
module.exports.findHome = request => {
  const [, source, name] = ONE_NAME.exec(request) ?? []
  if (!source) return undefined
  const home = homesOf(indexOf(source)).get(name)
  // A name that an index renames exists only in the index.
  return home?.name === name ? ALIAS + relative(ROOT, home.file) : source
}

function indexOf(source) {
  if (source === ROUTER) return ROUTER_AHEAD
  return source.startsWith(ALIAS) ? join(ROOT, source.slice(ALIAS.length), 'index.ts') : ''
}

const known = new Map()

/** Maps each name that a module exports to the file that declares it, and to its name there. */
function homesOf(file) {
  if (!existsSync(file)) return new Map()
  const changed = statSync(file).mtimeMs
  if (known.get(file)?.changed !== changed) known.set(file, { changed, homes: readHomes(file) })
  return known.get(file).homes
}

function readHomes(file) {
  const code = readFileSync(file, 'utf8')
  const homes = new Map()
  const folder = dirname(file)
  for (const [, name] of code.matchAll(OWN)) homes.set(name, { name, file: withoutEnding(file) })
  for (const [, from] of code.matchAll(ALL)) {
    for (const [name, home] of homesOf(moduleFile(folder, from))) {
      if (!homes.has(name)) homes.set(name, home)
    }
  }
  for (const [, names, from] of code.matchAll(NAMED)) {
    for (const entry of names.split(',').map(text => text.trim())) {
      const [name, alias = name] = entry.split(' as ')
      if (!name || name.startsWith('type ')) continue
      homes.set(alias, { name, file: withoutEnding(moduleFile(folder, from)) })
    }
  }
  return homes
}

function moduleFile(folder, from) {
  const base = from.startsWith(ALIAS) ? join(ROOT, from.slice(ALIAS.length)) : join(folder, from)
  const endings = ['.ts', '.tsx', '/index.ts']
  return base + (endings.find(ending => existsSync(base + ending)) ?? '')
}

/** Without an extension, Metro picks the `.web` variant of a file for browsers. */
function withoutEnding(file) {
  return file.replace(/(\/index)?\.tsx?$/, '')
}
