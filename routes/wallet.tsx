import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function WalletRoute() {
  return <ComesLater title="The wallet" />
}
