import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function VerifyRoute() {
  return <ComesLater title="Signing in" />
}
