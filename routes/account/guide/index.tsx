import { ComesLater } from '@quorvex/shell/ComesLater'

export default function GuideRoute() {
  return <ComesLater title="The guide" />
}
