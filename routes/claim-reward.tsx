import { ComesLater } from '@quorvex/shell/ComesLater'

export default function ClaimRewardRoute() {
  return <ComesLater title="Claiming rewards" />
}
