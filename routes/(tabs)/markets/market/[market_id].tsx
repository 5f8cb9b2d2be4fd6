import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function MarketRoute() {
  return <ComesLater title="The market page" />
}
