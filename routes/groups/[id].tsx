/*
 * Renders one group in the page shell; the id stays in the route's parameters.
 */
import { GroupScreen } from '@quorvex/features/social/groups/page/GroupScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function GroupRoute() {
  return (
    <PageShell>
      <GroupScreen />
    </PageShell>
  )
}
