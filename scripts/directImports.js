/**
 * A Babel plugin: what is imported from a folder's index is taken from the file that has it. The
 * bundler keeps every file that an index names, so without this the first page would carry the
 * parts of all the others. The same goes for the libraries that draw the charts.
 */
const { existsSync, readFileSync, statSync } = require('node:fs')
const { dirname, join, relative } = require('node:path')

const ROOT = join(__dirname, '..')
const ALIAS = '@quorvex/'
const LIBRARIES = /^d3-/

const NAMED = /export \{([^}]*)\} from ['"]([^'"]+)['"]/g
const ALL = /export \* from ['"]([^'"]+)['"]/g
const OWN = /export (?:async )?(?:function|const|class) (\w+)/g

module.exports = ({ types }) => ({
  visitor: {
    ImportDeclaration(path, { filename }) {
      const { source, specifiers, importKind } = path.node
      const index = importKind !== 'type' && indexOf(source.value)
      const homes = index && homesOf(index)
      if (!homes) return

      const direct = specifiers.map(specifier => {
        const home = homes.get(specifier.imported?.name)
        // A type has no home here, and leaves no trace in the bundle anyway.
        if (!home || specifier.importKind === 'type') return [specifier, source]
        const renamed = types.importSpecifier(specifier.local, types.identifier(home.name))
        return [renamed, types.stringLiteral(addressOf(home.file, filename))]
      })
      if (direct.every(([, from]) => from === source)) return
      path.replaceWithMultiple(
        direct.map(([specifier, from]) => types.importDeclaration([specifier], from)),
      )
    },
  },
})

function indexOf(source) {
  if (source.startsWith(ALIAS)) return join(ROOT, source.slice(ALIAS.length), 'index.ts')
  return LIBRARIES.test(source) && join(ROOT, 'node_modules', source, 'src/index.js')
}

/** Libraries know nothing of the alias. */
function addressOf(file, importer) {
  const place = relative(ROOT, file)
  return place.startsWith('node_modules') ? `./${relative(dirname(importer), file)}` : ALIAS + place
}

const known = new Map()

/** Where each exported name of a module is made: its file, and its name there. */
function homesOf(file) {
  if (!existsSync(file)) return undefined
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
    for (const [name, home] of homesOf(moduleFile(folder, from)) ?? []) {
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
