/*
 * Renders the account screen at /account, with the page shell around it.
 */
import { AccountScreen } from '@quorvex/features/account/AccountScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function AccountRoute() {
  return (
    <PageShell>
      <AccountScreen />
    </PageShell>
  )
}
