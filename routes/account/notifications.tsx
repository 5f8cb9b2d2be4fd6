/*
 * Renders the settings for notifications in the page shell, under /account and apart from
 * /notifications.
 */
import { NotificationSettingsScreen } from '@quorvex/features/notifications/NotificationSettingsScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function NotificationSettingsRoute() {
  return (
    <PageShell>
      <NotificationSettingsScreen />
    </PageShell>
  )
}
