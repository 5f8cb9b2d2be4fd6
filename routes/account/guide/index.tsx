import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function GuideRoute() {
  return <ComesLater title="The guide" />
}
