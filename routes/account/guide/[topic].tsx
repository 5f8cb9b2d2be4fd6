import { ComesLater } from '@quorvex/shell/ComesLater'

export default function GuideTopicRoute() {
  return <ComesLater title="The guide" />
}
