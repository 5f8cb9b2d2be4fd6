/*
 * Answers /groups without an id, with the groups screen in the page shell.
 */
import { GroupsScreen } from '@quorvex/features/social/groups/GroupsScreen'
import { PageShell } from '@quorvex/shell/PageShell'

export default function GroupsRoute() {
  return (
    <PageShell>
      <GroupsScreen />
    </PageShell>
  )
}
