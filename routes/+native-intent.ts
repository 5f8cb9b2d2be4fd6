import { uncoverPage } from '@quorvex/ui'

type SystemLink = { path: string; initial: boolean }

/** Every link by which the system opens the app passes here before its page does. */
export function redirectSystemPath({ path, initial }: SystemLink): string | Promise<string> {
  // The first one is read before there is anything to draw.
  return initial ? path : new Promise(resolve => uncoverPage(() => resolve(path)))
}
