import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function OrderRoute() {
  return <ComesLater title="The order page" />
}
