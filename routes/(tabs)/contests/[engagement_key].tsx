import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ContestRoute() {
  return <ComesLater title="The contest page" />
}
