import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ParlaysRoute() {
  return <ComesLater title="Open parlays" />
}
