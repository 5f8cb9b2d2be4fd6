import { ComesLater } from '@quorvex/frame/shell/ComesLater'

export default function ClaimRewardRoute() {
  return <ComesLater title="Claiming rewards" />
}
