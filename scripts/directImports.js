/**
 * Makes an import from a folder's index load the module that declares the name, instead of everything that the
 * index exports. Otherwise browsers would load the code of all pages before they can show the first one, and
 * phones would run the clients of all services at start-up. In browsers, imports from `expo-router` get the
 * replacements in `platform/browser/router`, which work before the router itself has loaded.
 *
 * This takes two steps, because Metro caches Babel's output of a file until that file changes, even if an index
 * that it imports from has changed. So Babel only splits the imports, and `findDeclaringModule` looks up the
 * declaring modules in every build.
 */
const { existsSync, readFileSync, statSync } = require('node:fs')
const { dirname, join, relative } = require('node:path')

const ROOT = join(__dirname, '..')
const ALIAS = '@quorvex/'
const ROUTER = 'expo-router'
const ROUTER_REPLACEMENT = join(ROOT, 'platform/browser/router.tsx')
const INDEX_AND_NAME = /^(.+)\?(\w+)$/

const NAMED_EXPORTS = /export \{([^}]*)\} from ['"]([^'"]+)['"]/g
const STAR_EXPORTS = /export \* from ['"]([^'"]+)['"]/g
const OWN_EXPORTS = /export (?:async )?(?:function|const|class) (\w+)/g

/** The Babel plugin: splits an import from an index into one import per name, from `index?name`. */
module.exports = ({ types }) => ({
  visitor: {
    ImportDeclaration(path, { opts }) {
      const { source, specifiers, importKind } = path.node
      const index = indexOf(source.value)
      if (index === ROUTER_REPLACEMENT && opts.platform !== 'web') return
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
module.exports.findDeclaringModule = request => {
  const [, source, name] = INDEX_AND_NAME.exec(request) ?? []
  if (!source) return undefined
  const declaration = declarationsOf(indexOf(source)).get(name)
  // A name that an index renames exists only in the index.
  return declaration?.name === name ? ALIAS + relative(ROOT, declaration.file) : source
}

function indexOf(source) {
  if (source === ROUTER) return ROUTER_REPLACEMENT
  return source.startsWith(ALIAS) ? join(ROOT, source.slice(ALIAS.length), 'index.ts') : ''
}

const cache = new Map()

/** Maps each name that a module exports to the file that declares it, and to its name there. */
function declarationsOf(file) {
  if (!existsSync(file)) return new Map()
  const modifiedAt = statSync(file).mtimeMs
  if (cache.get(file)?.modifiedAt !== modifiedAt)
    cache.set(file, { modifiedAt, declarations: readDeclarations(file) })
  return cache.get(file).declarations
}

function readDeclarations(file) {
  const code = readFileSync(file, 'utf8')
  const declarations = new Map()
  const folder = dirname(file)
  for (const [, name] of code.matchAll(OWN_EXPORTS))
    declarations.set(name, { name, file: withoutExtension(file) })
  for (const [, from] of code.matchAll(STAR_EXPORTS)) {
    for (const [name, declaration] of declarationsOf(moduleFile(folder, from))) {
      if (!declarations.has(name)) declarations.set(name, declaration)
    }
  }
  for (const [, names, from] of code.matchAll(NAMED_EXPORTS)) {
    for (const entry of names.split(',').map(text => text.trim())) {
      const [name, alias = name] = entry.split(' as ')
      if (!name || name.startsWith('type ')) continue
      declarations.set(alias, { name, file: withoutExtension(moduleFile(folder, from)) })
    }
  }
  return declarations
}

function moduleFile(folder, from) {
  const base = from.startsWith(ALIAS) ? join(ROOT, from.slice(ALIAS.length)) : join(folder, from)
  const endings = ['.ts', '.tsx', '/index.ts']
  return base + (endings.find(ending => existsSync(base + ending)) ?? '')
}

/** Without an extension, Metro picks the `.web` variant of a file for browsers. */
function withoutExtension(file) {
  return file.replace(/(\/index)?\.tsx?$/, '')
}
