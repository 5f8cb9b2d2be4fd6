/*
 * Renders the privacy screen in the page shell, at /account/privacy.
 */
import { PrivacyScreen } from '@quorvex/features/account/PrivacyScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function PrivacyRoute() {
  return (
    <PageShell>
      <PrivacyScreen />
    </PageShell>
  )
}
