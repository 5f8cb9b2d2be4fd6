import { plainAddress } from '@quorvex/platform/plainAddress'
import { uncoverPage } from '@quorvex/ui'

/** What an app opened by its icon begins with. Being sent on to the board from there takes time. */
const OF_THE_APP_ALONE = /^\w+:\/*$/

type SystemLink = { path: string; initial: boolean }

/** Every link by which the system opens the app passes here before its page does. */
export function redirectSystemPath(link: SystemLink): string | Promise<string> {
  const path = plainAddress(link.path)
  // The first one is read before there is anything to draw.
  if (link.initial) return OF_THE_APP_ALONE.test(path) ? '/markets' : path
  return new Promise(resolve => uncoverPage(() => resolve(path)))
}
