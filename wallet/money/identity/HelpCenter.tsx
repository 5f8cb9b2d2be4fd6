import { openPage } from '@quorvex/platform/links'
import { SUPPORT_URL } from '@quorvex/settings'
import { Button } from '@quorvex/ui'

/** For whoever can't be helped by a machine. */
export function HelpCenter() {
  const open = () => void openPage(SUPPORT_URL).catch(() => undefined)
  return <Button title="Open the help center" variant="link" onPress={open} />
}
