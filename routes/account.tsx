import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function AccountRoute() {
  return <ComesLater title="Your account" />
}
