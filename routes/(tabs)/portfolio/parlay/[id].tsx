import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ParlayRoute() {
  return <ComesLater title="The parlay page" />
}
