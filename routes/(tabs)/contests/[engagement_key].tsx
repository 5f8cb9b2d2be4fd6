import { ComesLater } from '@quorvex/shell/ComesLater'

export default function ContestRoute() {
  return <ComesLater title="The contest page" />
}
