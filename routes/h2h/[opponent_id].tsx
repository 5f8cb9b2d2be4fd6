import { ComesLater } from '@quorvex/shell/ComesLater'

export default function VersusRoute() {
  return <ComesLater title="Head-to-head" />
}
