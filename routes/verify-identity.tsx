import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function VerifyIdentityRoute() {
  return <ComesLater title="Identity verification" />
}
