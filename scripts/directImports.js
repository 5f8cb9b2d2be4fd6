/**
 * A Babel plugin: what is imported from a folder's index is taken from the file that has it. The
 * bundler keeps every file that an index names, so without this the first page would carry the
 * parts of all the others.
 */
const { existsSync, readFileSync, statSync } = require('node:fs')
const { dirname, join, relative } = require('node:path')

const ROOT = join(__dirname, '..')
const ALIAS = '@quorvex/'

const NAMED = /export \{([^}]*)\} from '([^']+)'/g
const ALL = /export \* from '([^']+)'/g
const OWN = /export (?:async )?(?:function|const|class) (\w+)/g

module.exports = ({ types }) => ({
  visitor: {
    ImportDeclaration(path) {
      const { source, specifiers, importKind } = path.node
      if (importKind === 'type' || !source.value.startsWith(ALIAS)) return
      const homes = homesOf(join(ROOT, source.value.slice(ALIAS.length), 'index.ts'))
      if (!homes) return

      const direct = specifiers.map(specifier => {
        const home = homes.get(specifier.imported?.name)
        // A type has no home here, and leaves no trace in the bundle anyway.
        if (!home || specifier.importKind === 'type') return [specifier, source]
        const renamed = types.importSpecifier(specifier.local, types.identifier(home.name))
        return [renamed, types.stringLiteral(ALIAS + relative(ROOT, home.file))]
      })
      if (direct.every(([, from]) => from === source)) return
      path.replaceWithMultiple(
        direct.map(([specifier, from]) => types.importDeclaration([specifier], from)),
      )
    },
  },
})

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
