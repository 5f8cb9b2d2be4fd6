import { rewrite } from './files.mjs'

/**
 * Lists the first page's scripts and fonts in `index.html`, so that browsers load them in parallel instead of
 * discovering them one after another.
 */
export async function preloadFirstPage(site, scripts, fonts) {
  const links = [
    // Prevents a white flash on devices with a dark theme.
    '<meta name="color-scheme" content="light dark">',
    // Low priority, because the page needs its main script first.
    ...scripts.map(url => `<link rel="preload" as="script" href="${url}" fetchpriority="low">`),
    ...fonts.map(url => `<link rel="preload" as="font" href="${url}" crossorigin>`),
  ]
  await rewrite(site, '/index.html', page => page.replace('</head>', `${links.join('')}</head>`))
}
