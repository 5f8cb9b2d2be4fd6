import { createHash } from 'node:crypto'

/**
 * The first of four ports in a row: for the tests' service, the app, the gallery, and the service of the
 * Android tests. It depends on the checkout's path, so that tests of several checkouts can run at once.
 */
export const PORT = Number(process.env.TEST_PORT ?? portsOf(process.cwd()))

function portsOf(folder: string) {
  const number = createHash('sha1').update(folder).digest().readUInt16BE()
  return 20_000 + 4 * (number % 2_500)
}

/** The local service that all tests share. */
export const SERVICE = `http://localhost:${PORT}`
export const APP = `http://localhost:${PORT + 1}`
export const GALLERY = `http://localhost:${PORT + 2}`

/** The sites that the browser tests open, with their build settings and URLs. */
export const SITES = {
  app: {
    title: 'the app',
    folder: 'dist/test',
    origin: APP,
    settings: {
      EXPO_PUBLIC_PROXY_ORIGIN: SERVICE,
      EXPO_PUBLIC_SCRIPTED_DEVICE: '1',
    },
  },
  gallery: {
    title: 'the gallery',
    folder: 'dist/gallery',
    origin: GALLERY,
    settings: { EXPO_PUBLIC_PROXY_ORIGIN: SERVICE, EXPO_PUBLIC_APP_ROOT: 'gallery/routes' },
  },
}

export const GALLERY_TESTS = ['ui.spec.ts', 'first-wallet.spec.ts']

/** Returns the sites that these test files open, or all sites if no files are given. */
export function sitesFor(files: string[]) {
  // "wallet.spec.ts" also runs files whose names end with it, such as "first-wallet.spec.ts".
  const opensGallery = (file: string) =>
    GALLERY_TESTS.some(test => file.endsWith(test) || test.endsWith(file))
  const isGalleryOpened = files.length === 0 || files.some(opensGallery)
  return isGalleryOpened ? [SITES.app, SITES.gallery] : [SITES.app]
}
