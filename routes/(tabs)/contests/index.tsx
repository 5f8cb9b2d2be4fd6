import { ComesLater } from '@quorvex/shell/ComesLater'

export default function ContestsRoute() {
  return <ComesLater title="Contests" />
}
