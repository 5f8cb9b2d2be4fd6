import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function SharedOrderRoute() {
  return <ComesLater title="Shared orders" />
}
