import { AccountScreen } from '@quorvex/features/account/AccountScreen'
import { PageShell } from '@quorvex/frame/shell/PageShell'

export default function AccountRoute() {
  return (
    <PageShell>
      <AccountScreen />
    </PageShell>
  )
}
