import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function MarketsRoute() {
  return <ComesLater title="The markets board" />
}
