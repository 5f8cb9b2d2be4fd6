import { ComesLater } from '@quorvex/shell/ComesLater'

export default function WalletRoute() {
  return <ComesLater title="The wallet" />
}
