import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { root } from '../tools.mjs'

/**
 * Writes the file with which this site allows the Android app to open links to the site. It names the
 * fingerprints of the certificates that the app is signed with.
 */
export async function writeAppLinks(site, fingerprints) {
  if (!fingerprints) return
  const { expo } = JSON.parse(await readFile(join(root, 'app.json'), 'utf8'))
  const statement = {
    relation: ['delegate_permission/common.handle_all_urls'],
    target: {
      namespace: 'android_app',
      package_name: expo.android.package,
      sha256_cert_fingerprints: fingerprints.split(','),
    },
  }
  await mkdir(join(site, '.well-known'), { recursive: true })
  await writeFile(join(site, '.well-known', 'assetlinks.json'), JSON.stringify([statement]))
}
