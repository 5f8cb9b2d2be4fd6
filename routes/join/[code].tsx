import { ComesLater } from '@quorvex/shell/ComesLater'

export default function JoinGroupRoute() {
  return <ComesLater title="Joining groups" />
}
