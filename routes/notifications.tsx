import { ComesLater } from '@quorvex/shell/ComesLater'

export default function NotificationsRoute() {
  return <ComesLater title="The inbox" />
}
