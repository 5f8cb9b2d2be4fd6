import { ComesLater } from '@quorvex/shell/ComesLater'

export default function SharedOrderRoute() {
  return <ComesLater title="Shared orders" />
}
