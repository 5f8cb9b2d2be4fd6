/*
 * Renders the reward claim in the page shell, and hands the screen no props.
 */
import { ClaimRewardScreen } from '@quorvex/features/account/ClaimRewardScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function ClaimRewardRoute() {
  return (
    <PageShell>
      <ClaimRewardScreen />
    </PageShell>
  )
}
