const { mkdirSync, writeFileSync } = require('node:fs')
const { join } = require('node:path')
const { buildSync } = require('esbuild')

const root = join(__dirname, '../..')
const folder = join(root, 'node_modules/.cache/typebox')
const PARTS = {
  index: 'typebox',
  value: 'typebox/value',
  compile: 'typebox/compile',
  format: 'typebox/format',
}

/**
 * Bundles TypeBox, which validates the service's requests, into one file. The package has 700 modules, and
 * each test file would have to load them one by one.
 */
module.exports = function bundleTypebox() {
  mkdirSync(folder, { recursive: true })
  const parts = Object.entries(PARTS)
  buildSync({
    stdin: {
      contents: parts.map(([name, part]) => `export * as ${name} from '${part}'`).join('\n'),
      resolveDir: root,
    },
    bundle: true,
    platform: 'node',
    outfile: join(folder, 'all.js'),
  })
  for (const [name] of parts) {
    writeFileSync(join(folder, `${name}.js`), `module.exports = require('./all').${name}\n`)
  }
}
