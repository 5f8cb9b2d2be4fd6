import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function SignInRoute() {
  return <ComesLater title="Signing in" />
}
