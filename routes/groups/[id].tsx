import { ComesLater } from '@quorvex/shell/ComesLater'

export default function GroupRoute() {
  return <ComesLater title="The group page" />
}
