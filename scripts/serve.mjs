/** Serves a web build: `node scripts/serve.mjs FOLDER PORT TITLE`. The title is printed with the URL. */
import { readFileSync, statSync } from 'node:fs'
import { createServer } from 'node:http'
import { extname, resolve } from 'node:path'
import { brotliCompressSync, constants, gzipSync } from 'node:zlib'
import { fileOf } from './web/fileOf.mjs'

const TYPES = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.ico': 'image/x-icon',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
}
const COMPRESSED = new Set(['.html', '.js', '.css', '.json', '.svg', '.ttf'])

/** Prevents clickjacking, and keeps other sites from holding a reference to the app's window. */
const SECURITY_HEADERS = {
  'Content-Security-Policy': "frame-ancestors 'self'",
  // The app needs references to the windows that it opens for payment providers, because it closes them again.
  'Cross-Origin-Opener-Policy': 'same-origin-allow-popups',
}

const [folder = 'dist/web', port = '8081', title = 'The app'] = process.argv.slice(2)
const site = resolve(folder)
const cache = new Map()

createServer((request, response) => {
  const accepted = request.headers['accept-encoding'] ?? ''
  const encoding = ['br', 'gzip'].find(name => accepted.includes(name))
  const file = fileOf(site, request.url ?? '/')
  if (!file) {
    response.writeHead(404).end()
    return
  }
  const found = readCompressed(file, encoding)
  if (!found) {
    response.writeHead(503, { 'Content-Type': 'text/plain', 'Retry-After': '5' })
    response.end('The app is being built.')
    return
  }
  const { type, bytes, cacheControl, compressed } = found
  response.writeHead(200, {
    ...SECURITY_HEADERS,
    'Content-Type': type,
    'Cache-Control': cacheControl,
    ...(compressed && { 'Content-Encoding': encoding, Vary: 'Accept-Encoding' }),
  })
  response.end(bytes)
})
  .once('error', error => {
    console.error(
      error.code === 'EADDRINUSE' ? `Port ${port} is in use.` : `Could not serve: ${error.message}`,
    )
    process.exit(1)
  })
  .listen(Number(port), () => console.log(`\n${title} is on http://localhost:${port}\n`))

/**
 * Returns the compressed file and its headers, from a cache unless a build has replaced the file since.
 * Returns undefined if the file is missing because a build is running.
 */
function readCompressed(file, encoding) {
  const modifiedAt = statSync(file, { throwIfNoEntry: false })?.mtimeMs
  if (modifiedAt === undefined) return undefined
  const key = `${encoding} ${file}`
  const cached = cache.get(key)
  if (cached?.modifiedAt === modifiedAt) return cached
  const extension = extname(file)
  const compressed = encoding !== undefined && COMPRESSED.has(extension)
  const bytes = readFileSync(file)
  const response = {
    modifiedAt,
    type: TYPES[extension] ?? 'application/octet-stream',
    bytes: compressed ? compress(bytes, encoding) : bytes,
    cacheControl: cacheControlOf(file),
    compressed,
  }
  cache.set(key, response)
  return response
}

function cacheControlOf(file) {
  // The bundler puts a hash of the content into these names, so a file never changes under the same name.
  if (/[.-][0-9a-f]{32}\./.test(file)) return 'public, max-age=31536000, immutable'
  // Browsers request the favicon with every page, so let them cache it.
  return extname(file) === '.html' ? 'no-cache' : 'public, max-age=3600'
}

function compress(bytes, encoding) {
  if (encoding !== 'br') return gzipSync(bytes)
  return brotliCompressSync(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } })
}
