import { PrivacyScreen } from '@quorvex/features/account/PrivacyScreen'
import { RequireAuth } from '@quorvex/features/account/RequireAuth'
import { PageShell } from '@quorvex/shell/PageShell'

export default function PrivacyRoute() {
  return (
    <PageShell>
      <RequireAuth>
        <PrivacyScreen />
      </RequireAuth>
    </PageShell>
  )
}
