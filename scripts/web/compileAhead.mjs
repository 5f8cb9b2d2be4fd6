import { partsNamed, rewrite } from './files.mjs'

/** Tells the browser that the whole file is going to run. */
const HINT = '//# allFunctionsCalledOnLoad\n'

/**
 * Has the browser compile what the page begins with beside the page, while it arrives, rather than
 * function by function as each is first called.
 */
export async function compileAhead(site, scripts) {
  for (const address of [...(await partsNamed(site, 'main')), ...scripts])
    await rewrite(site, address, code => HINT + code)
}
