/*
 * Lists the player's groups as cards and opens the sheets for creating, joining and inviting.
 * `GroupsScreen` holds the name of the open sheet, and the buttons in the header and in the empty
 * state both set it. A newly created group leads on to the invite sheet, filled with its name and
 * code. `MyGroups` chooses between the sign-in hint, the error, the empty state and the grid.
 */
import type { SocialGroup } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { handoffToSheet } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import {
  Badge,
  Button,
  Card,
  ContentContainer,
  EmptyState,
  Grid,
  HStack,
  Icon,
  PageHeader,
  Skeleton,
  Text,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { ScrollView } from 'react-native'
import { CreateGroupSheet } from './joining/CreateGroupSheet'
import { InviteSheet } from './joining/InviteSheet'
import { JoinSheet } from './joining/JoinSheet'
import { useMyGroups } from './queries'
import { roleLabel } from './roles'

/**
 * One value instead of three flags, so two sheets can't be visible at once. Undefined means that
 * none is open.
 */
type OpenSheet = 'create' | 'join' | 'invite'

/** The player's groups, with buttons to create and to join one. */
export function GroupsScreen() {
  const paddingBottom = useScrollBottomPadding()
  const [sheet, setSheet] = useState<OpenSheet>()
  // Keeps its value when the sheet closes, because the text is still visible during the animation.
  const [created, setCreated] = useState({ name: '', code: '' })
  const close = () => setSheet(undefined)
  return (
    <ScrollView>
      <ContentContainer width="wide" style={{ paddingBottom }}>
        <PageHeader
          title="Groups"
          actions={
            <>
              <Button title="Join" variant="secondary" onPress={() => setSheet('join')} />
              <Button title="New group" variant="save" onPress={() => setSheet('create')} />
            </>
          }
        />
        <MyGroups onCreate={() => setSheet('create')} onJoin={() => setSheet('join')} />
      </ContentContainer>
      <CreateGroupSheet
        visible={sheet === 'create'}
        onClose={close}
        onCreated={(name, code) => {
          // The create sheet has to close before the invite sheet opens. Setting `'invite'`
          // directly here would be batched with `close()`, and the state would go from `'create'`
          // to `'invite'` without a render in between, so the opening is passed to
          // `handoffToSheet` as a callback.
          close()
          setCreated({ name, code })
          handoffToSheet(() => setSheet('invite'))
        }}
      />
      <JoinSheet visible={sheet === 'join'} onClose={close} />
      <InviteSheet
        visible={sheet === 'invite'}
        onClose={close}
        groupName={created.name}
        inviteCode={created.code}
      />
    </ScrollView>
  )
}

/**
 * The sheets belong to the screen, so the empty state asks for them through these callbacks.
 */
function MyGroups({ onCreate, onJoin }: { onCreate: () => void; onJoin: () => void }) {
  const { ready, authenticated } = useApi()
  const groups = useMyGroups()
  // Waits for `ready`, because a player who is signed in would otherwise see this hint while the
  // session is still loading.
  if (ready && !authenticated) {
    return (
      <EmptyState
        icon="users"
        title="Sign in to see your groups"
        description="Groups keep a running record across every contest you run together."
      />
    )
  }
  // True only when the first load failed. If a later refetch fails, the groups already loaded stay
  // on the page.
  if (groups.isLoadingError) {
    return <EmptyState title="Couldn't load your groups" onRetry={groups.refetch} />
  }
  // While the groups load, `data` is undefined and this comparison is false, so the code goes on
  // to the placeholders instead of claiming that there are no groups.
  if (groups.data?.length === 0) {
    return (
      <EmptyState
        icon="users"
        title="No groups yet"
        description="Make one for your party or your group chat, run a squares board or a pick'em for it, and it keeps the standings across every contest you run."
        actionLabel="New group"
        onAction={onCreate}
        linkLabel="I have an invite code"
        onLink={onJoin}
      />
    )
  }
  // Without data the optional chain gives undefined, and `??` puts two placeholders in the grid.
  // An empty array wouldn't trigger them, but it has already returned above.
  return (
    <Grid min={300} gap="md">
      {groups.data?.map(group => <GroupCard key={group.group_id} group={group} />) ??
        ['one', 'two'].map(place => <Skeleton.Box key={place} height={112} />)}
    </Grid>
  )
}

function GroupCard({ group }: { group: SocialGroup }) {
  // A missing contest count becomes 0, which hides the contests. The member count is shown even at
  // 0.
  const { group_id, name, description, member_count = 0, engagement_count: contests = 0 } = group
  const role = roleLabel(group.role)
  return (
    <Card
      href={{ pathname: '/groups/[id]', params: { id: String(group_id) } }}
      style={{ flexGrow: 1 }}
    >
      <VStack flex={1} gap="sm">
        <HStack align="flex-start">
          <Text variant="h3" numberOfLines={2} style={{ flex: 1, minWidth: 0 }}>
            {name}
          </Text>
          {role && <Badge label={role} tone="info" />}
        </HStack>
        {description ? (
          <Text variant="caption" color="textSecondary" numberOfLines={2}>
            {description}
          </Text>
        ) : null}
        <HStack gap="sm" style={{ marginTop: 'auto' }}>
          <Icon name="users" size={16} color="textTertiary" />
          <Text variant="caption" color="textSecondary">
            {formatCount(member_count, 'member')}
          </Text>
          {contests > 0 && (
            <Text variant="caption" color="textSecondary">
              {formatCount(contests, 'contest')}
            </Text>
          )}
        </HStack>
      </VStack>
    </Card>
  )
}
