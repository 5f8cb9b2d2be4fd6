import { rewrite } from './files.mjs'

/** Lets the page fetch at once what it would find out to need one round trip after another. */
export async function preloadFirstPage(site, scripts, fonts) {
  const links = [
    // Dark from the start on a dark device.
    '<meta name="color-scheme" content="light dark">',
    // After what the page itself begins with.
    ...scripts.map(
      address => `<link rel="preload" as="script" href="${address}" fetchpriority="low">`,
    ),
    ...fonts.map(address => `<link rel="preload" as="font" href="${address}" crossorigin>`),
  ]
  await rewrite(site, '/index.html', page => page.replace('</head>', `${links.join('')}</head>`))
}
