/*
 * Renders the identity check in the page shell. RequireAuth is outermost, so shell and screen
 * appear only if it renders its children.
 */
import { RequireAuth } from '@quorvex/features/account/RequireAuth'
import { PageShell } from '@quorvex/shell/PageShell'
import { VerifyIdentityScreen } from '@quorvex/wallet/money/identity/photoId/VerifyIdentityScreen'

export default function VerifyIdentityRoute() {
  return (
    <RequireAuth>
      <PageShell>
        <VerifyIdentityScreen />
      </PageShell>
    </RequireAuth>
  )
}
