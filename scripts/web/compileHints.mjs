import { rewrite, scriptsOfModule } from './files.mjs'

/** With this first line in a script, Chromium compiles all functions of the script in advance. */
const HINT = '//# allFunctionsCalledOnLoad\n'

/**
 * Makes the browser compile the first scripts in the background while they load, instead of each function
 * when it is first called.
 */
export async function addCompileHints(site, scripts) {
  for (const url of [...(await scriptsOfModule(site, 'main')), ...scripts])
    await rewrite(site, url, code => HINT + code)
}
