import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function HistoryRoute() {
  return <ComesLater title="Trading history" />
}
