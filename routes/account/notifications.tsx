import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function NotificationSettingsRoute() {
  return <ComesLater title="Notification settings" />
}
