import { RequireAuth } from '@quorvex/features/account/RequireAuth'
import { NotificationSettingsScreen } from '@quorvex/features/notifications/NotificationSettingsScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function NotificationSettingsRoute() {
  return (
    <PageShell>
      <RequireAuth>
        <NotificationSettingsScreen />
      </RequireAuth>
    </PageShell>
  )
}
