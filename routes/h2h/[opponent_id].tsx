import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function VersusRoute() {
  return <ComesLater title="Head-to-head" />
}
