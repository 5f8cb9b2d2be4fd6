import { partsNamed, rewrite } from './files.mjs'

/** With this first line in a script, Chromium compiles all functions of the script in advance. */
const HINT = '//# allFunctionsCalledOnLoad\n'

/**
 * Makes the browser compile the first scripts in the background while they load, instead of each function
 * when it is first called.
 */
export async function compileAhead(site, scripts) {
  for (const address of [...(await partsNamed(site, 'main')), ...scripts])
    await rewrite(site, address, code => HINT + code)
}
