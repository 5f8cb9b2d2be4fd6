import { cp, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { compileAhead } from './compileAhead.mjs'
import { partsNamed } from './files.mjs'
import { stageSharedParts } from './sharedParts.mjs'

/**
 * Splits the app's scripts into stages, so that the first page comes before the rest. Returns the scripts of the
 * first stage. If the bundler's output isn't recognised, the site keeps the bundler's own scripts: the app then
 * works, but starts later.
 */
export async function loadInStages(site) {
  const backup = await mkdtemp(join(tmpdir(), 'site-'))
  await cp(site, backup, { recursive: true })
  try {
    const [firstPage] = await stageSharedParts(site, [
      await partsNamed(site, 'showFirstPage'),
      // The router needs all layouts before it renders anything.
      [...(await partsNamed(site, 'routedApp')), ...(await partsNamed(site, '_layout'))],
    ])
    await compileAhead(site, [firstPage])
    return [firstPage]
  } catch (error) {
    await rm(site, { recursive: true })
    await cp(backup, site, { recursive: true })
    console.warn(
      `Warning: ${error.message} Has the bundler changed? The app works, but its first page shows later.`,
    )
    return []
  } finally {
    await rm(backup, { recursive: true })
  }
}
