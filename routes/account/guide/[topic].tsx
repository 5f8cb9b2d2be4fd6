import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function GuideTopicRoute() {
  return <ComesLater title="The guide" />
}
