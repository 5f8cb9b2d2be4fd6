import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function JoinGroupRoute() {
  return <ComesLater title="Joining groups" />
}
