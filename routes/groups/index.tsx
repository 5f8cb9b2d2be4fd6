import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function GroupsRoute() {
  return <ComesLater title="Groups" />
}
