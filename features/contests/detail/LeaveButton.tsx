/*
 * Lets the player leave a contest for as long as the deadline check allows it.
 */
import type { EngagementDetail } from '@quorvex/api'
import { useLeaveEngagement } from '@quorvex/exchange/engagements'
import { Button } from '@quorvex/ui'
import { useIsTooLateToLeave } from './useIsTooLateToLeave'

/** Hidden once the player can no longer leave the contest. */
export function LeaveButton({ contest }: { contest: EngagementDetail }) {
  const { engagement_key } = contest.engagement
  const leave = useLeaveEngagement(engagement_key)
  // Has three outcomes: true removes the button, false enables it, and undefined shows it
  // disabled. A plain falsy check would enable it in the undefined case as well.
  const isTooLate = useIsTooLateToLeave(contest)
  if (isTooLate) return null
  return (
    <Button
      title="Leave"
      variant="outline"
      fullWidth
      loading={leave.isPending}
      disabled={isTooLate === undefined}
      onPress={() => leave.mutate(engagement_key)}
      testID="leave-contest"
    />
  )
}
