import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ContestsRoute() {
  return <ComesLater title="Contests" />
}
