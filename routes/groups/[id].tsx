import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function GroupRoute() {
  return <ComesLater title="The group page" />
}
