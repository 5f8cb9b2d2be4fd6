import { createHash } from 'node:crypto'

/**
 * The first of four ports: the tests' service, their app, their gallery, and the phones' own service.
 * Each checkout has others, so that none tests what another one has started.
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

/** What the browser tests open: how it is built, and where it is served. */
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

/** What these test files open; without any, what all do. */
export function sitesFor(files: string[]) {
  // "wallet.spec.ts" runs every file whose name ends so.
  const opensGallery = (file: string) =>
    GALLERY_TESTS.some(test => file.endsWith(test) || test.endsWith(file))
  const isGalleryOpened = files.length === 0 || files.some(opensGallery)
  return isGalleryOpened ? [SITES.app, SITES.gallery] : [SITES.app]
}
