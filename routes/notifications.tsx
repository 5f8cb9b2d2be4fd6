import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function NotificationsRoute() {
  return <ComesLater title="The inbox" />
}
