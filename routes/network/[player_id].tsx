import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function NetworkRoute() {
  return <ComesLater title="The network page" />
}
