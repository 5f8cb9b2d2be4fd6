import { cp, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { addCompileHints } from './compileHints.mjs'
import { scriptsOfModule } from './files.mjs'
import { splitIntoStages } from './splitIntoStages.mjs'

/**
 * Splits the app's scripts into stages, so that the first page comes before the rest. Returns the scripts of
 * the first stage. If the bundler's output isn't recognised, the site keeps the bundler's own scripts: the
 * app then works, but starts later.
 */
export async function loadInStages(site) {
  const backup = await mkdtemp(join(tmpdir(), 'site-'))
  await cp(site, backup, { recursive: true })
  try {
    const [firstPage] = await splitIntoStages(site, [
      await scriptsOfModule(site, 'showFirstPage'),
      // The router needs all layouts before it renders anything.
      [...(await scriptsOfModule(site, 'routedApp')), ...(await scriptsOfModule(site, '_layout'))],
    ])
    await addCompileHints(site, [firstPage])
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
