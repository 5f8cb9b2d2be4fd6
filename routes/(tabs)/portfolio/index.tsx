import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function PortfolioRoute() {
  return <ComesLater title="Your portfolio" />
}
