/*
 * Renders the password change in the page shell, at the top level and not under /account.
 */
import { ChangePasswordScreen } from '@quorvex/features/account/ChangePasswordScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function ChangePasswordRoute() {
  return (
    <PageShell>
      <ChangePasswordScreen />
    </PageShell>
  )
}
