import { ComesLater } from '@quorvex/shell/ComesLater'

export default function NetworkRoute() {
  return <ComesLater title="The network page" />
}
