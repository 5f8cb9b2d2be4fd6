import { ComesLater } from '@quorvex/shell/ComesLater'

export default function ActivityRoute() {
  return <ComesLater title="The activity feed" />
}
