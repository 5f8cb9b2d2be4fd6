/**
 * What is imported from a folder's index is taken from the file that has it. The bundler keeps every
 * file that an index names, so without this the first page would carry the parts of all the others,
 * and phones would run all services' calls before it. Of the router, browsers get what they can use
 * before it is here from `platform/browser/router`.
 *
 * It takes two steps, because the bundler remembers what Babel made of a file for as long as that
 * file stays the same: Babel asks for "a name of this index", and `findHome` says anew in every
 * build which file that is.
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

/** The Babel plugin. */
module.exports = ({ types }) => ({
  visitor: {
    ImportDeclaration(path, { opts }) {
      const { source, specifiers, importKind } = path.node
      const index = indexOf(source.value)
      if (index === ROUTER_AHEAD && opts.platform !== 'web') return
      // Whoever wants all of an index gets it.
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

/** For the bundler: the module that has the one name, or nothing when another module is asked for. */
module.exports.findHome = request => {
  const [, source, name] = ONE_NAME.exec(request) ?? []
  if (!source) return undefined
  const home = homesOf(indexOf(source)).get(name)
  // Only the index itself has what it exports under another name.
  return home?.name === name ? ALIAS + relative(ROOT, home.file) : source
}

function indexOf(source) {
  if (source === ROUTER) return ROUTER_AHEAD
  return source.startsWith(ALIAS) ? join(ROOT, source.slice(ALIAS.length), 'index.ts') : ''
}

const known = new Map()

/** Where each exported name of a module is made: its file, and its name there. */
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

/** Without it, the bundler chooses a file's twin for the browser. */
function withoutEnding(file) {
  return file.replace(/(\/index)?\.tsx?$/, '')
}
