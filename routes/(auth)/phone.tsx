import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function PhoneRoute() {
  return <ComesLater title="Signing in" />
}
