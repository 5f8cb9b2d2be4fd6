import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ChangePasswordRoute() {
  return <ComesLater title="Changing your password" />
}
