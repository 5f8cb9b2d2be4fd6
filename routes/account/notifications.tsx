import { ComesLater } from '@quorvex/shell/ComesLater'

export default function NotificationSettingsRoute() {
  return <ComesLater title="Notification settings" />
}
