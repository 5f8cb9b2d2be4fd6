import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ActivityRoute() {
  return <ComesLater title="The activity feed" />
}
