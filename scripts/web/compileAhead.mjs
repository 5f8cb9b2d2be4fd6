import { filesOf, rewrite } from './files.mjs'

/** Tells the browser that the whole file is going to run. */
const HINT = '//# allFunctionsCalledOnLoad\n'

/**
 * Has the browser compile what the page begins with beside the page, while it arrives, rather than
 * function by function as each is first called.
 */
export async function compileAhead(site, scripts) {
  const named = (await filesOf(site, '.js')).filter(address =>
    /\/(main|__expo-metro)/.test(address),
  )
  for (const address of [...named, ...scripts]) await rewrite(site, address, code => HINT + code)
}
