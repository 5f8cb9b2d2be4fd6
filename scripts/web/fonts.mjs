import { readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import subsetFont from 'subset-font'
import { listFiles, rewrite } from './files.mjs'

/**
 * Ranges of Unicode characters that stay in the fonts: Latin letters with accents, punctuation, currency
 * signs, arrows and mathematical signs.
 */
const KEPT_CHARACTERS = [
  [0x20, 0x24f],
  [0x2000, 0x206f],
  [0x20a0, 0x20bf],
  [0x2100, 0x22ff],
]

/**
 * Removes unused characters from the fonts and compresses them, because browsers show no text until its font
 * has loaded. For a missing character, browsers use a font of their own.
 */
export async function shrinkFonts(site) {
  const text = KEPT_CHARACTERS.flatMap(([first, last]) =>
    Array.from({ length: last - first + 1 }, (_, index) => String.fromCodePoint(first + index)),
  ).join('')

  const renamed = new Map()
  for (const url of await listFiles(site, '.ttf')) {
    const subset = await subsetFont(await readFile(join(site, url)), text, {
      targetFormat: 'woff2',
    })
    const newUrl = url.replace(/ttf$/, 'woff2')
    await writeFile(join(site, newUrl), subset)
    await rm(join(site, url))
    renamed.set(url, newUrl)
  }
  for (const script of await listFiles(site, '.js')) {
    await rewrite(site, script, code =>
      [...renamed].reduce((changed, [from, to]) => changed.replaceAll(from, to), code),
    )
  }
  return [...renamed.values()]
}
