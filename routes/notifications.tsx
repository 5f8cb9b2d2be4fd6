/*
 * Renders the notifications themselves in the page shell; their settings have a route under
 * /account.
 */
import { NotificationsScreen } from '@quorvex/features/notifications/NotificationsScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function NotificationsRoute() {
  return (
    <PageShell>
      <NotificationsScreen />
    </PageShell>
  )
}
