import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function RecoverRoute() {
  return <ComesLater title="Password recovery" />
}
