import { ComesLater } from '@quorvex/shell/ComesLater'

export default function VerifyIdentityRoute() {
  return <ComesLater title="Identity verification" />
}
