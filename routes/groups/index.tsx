import { ComesLater } from '@quorvex/shell/ComesLater'

export default function GroupsRoute() {
  return <ComesLater title="Groups" />
}
