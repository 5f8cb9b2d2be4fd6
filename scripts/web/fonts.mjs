import { readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import subsetFont from 'subset-font'
import { filesOf, rewrite } from './files.mjs'

/**
 * Ranges of Unicode characters that stay in the fonts: Latin letters with accents, punctuation, currency
 * signs, arrows and mathematical signs.
 */
const KEPT = [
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
  const text = KEPT.flatMap(([first, last]) =>
    Array.from({ length: last - first + 1 }, (_, index) => String.fromCodePoint(first + index)),
  ).join('')

  const renamed = new Map()
  for (const address of await filesOf(site, '.ttf')) {
    const small = await subsetFont(await readFile(join(site, address)), text, {
      targetFormat: 'woff2',
    })
    const shorter = address.replace(/ttf$/, 'woff2')
    await writeFile(join(site, shorter), small)
    await rm(join(site, address))
    renamed.set(address, shorter)
  }
  for (const script of await filesOf(site, '.js')) {
    await rewrite(site, script, code =>
      [...renamed].reduce((changed, [from, to]) => changed.replaceAll(from, to), code),
    )
  }
  return [...renamed.values()]
}
