/*
 * Looks up the group for the code in the route and shows a preview of it with the buttons to join.
 * The session matters only in `JoinButtons`, so the preview is the same for visitors without an
 * account. A lookup without a group ends in placeholders, a retry or the notice that the invite is
 * not valid. After joining, the group's page takes the place of this one.
 */
import type { Id, SocialGroup } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import { PageMeta, replaceFinishedPage } from '@quorvex/frame'
import { isNotFound } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Avatar,
  Button,
  Card,
  ContentContainer,
  EmptyState,
  HStack,
  Icon,
  Skeleton,
  spacing,
  Text,
  Title,
  VStack,
} from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { ScrollView } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { isCompleteCode, normaliseCode, useGroupByCode, useJoinGroup } from '../queries'

/** The page that an invitation link opens. Anyone can look at the group here before joining it. */
export function JoinGroupScreen() {
  const { code: codeParam = '' } = useLocalSearchParams<{ code?: string }>()
  // The lookup, the completeness check and the join all use this normalised code, so they can't
  // disagree about which group is meant.
  const code = normaliseCode(codeParam)
  const lookup = useGroupByCode(code)
  const { top, bottom } = useSafeAreaInsets()
  // The branches below depend on their order. A group that is already loaded wins, even if a
  // refetch fails. `isPending` needs the check for a complete code, because a query that is not
  // enabled stays pending and would show placeholders forever. Errors other than "not found" may
  // pass, so they offer a retry. What remains, such as an incomplete or unknown code, is an
  // invalid invite.
  const group = lookup.data
  return (
    <ScrollView
      contentContainerStyle={{
        paddingTop: top + spacing.xl,
        paddingBottom: bottom + spacing.xl,
      }}
    >
      <PageMeta
        title={group ? `Join ${group.name}` : 'Group invite'}
        description={
          group ? `${membersOf(group)} on Quorvex.` : 'You have been invited to a group on Quorvex.'
        }
      />
      <ContentContainer width="narrow" style={{ gap: spacing.lg }}>
        {group ? (
          <>
            <GroupPreview group={group} />
            <JoinButtons code={code} />
          </>
        ) : isCompleteCode(code) && lookup.isPending ? (
          <Card gap="md">
            <Skeleton.Box height={28} />
            <Skeleton.Box height={18} />
          </Card>
        ) : lookup.error && !isNotFound(lookup.error) ? (
          <EmptyState title="Couldn't load this invite" onRetry={lookup.refetch} />
        ) : (
          <EmptyState
            icon="circle-alert"
            title="That invite is not valid"
            description="The code may be mistyped, or the group may have been deleted. Ask whoever sent it for a fresh link."
            actionLabel="Go to markets"
            onAction={() => replaceFinishedPage('/(tabs)/markets')}
          />
        )}
      </ContentContainer>
    </ScrollView>
  )
}

/**
 * Used for the page's description and for the preview, so both give the same count. A missing
 * count is taken as 0.
 */
function membersOf({ member_count = 0 }: SocialGroup): string {
  return formatCount(member_count, 'member')
}

function GroupPreview({ group }: { group: SocialGroup }) {
  const { name, description, image_url } = group
  return (
    <Card>
      <VStack align="center" gap="md">
        <Avatar uri={image_url} name={name} size={64} />
        <Text variant="label" color="textSecondary">
          YOU ARE INVITED TO
        </Text>
        <Title align="center">{name}</Title>
        {description ? (
          <Text color="textSecondary" align="center">
            {description}
          </Text>
        ) : null}
        <HStack gap="xs">
          <Icon name="users" size={16} color="textSecondary" />
          <Text variant="caption" color="textSecondary">
            {membersOf(group)}
          </Text>
        </HStack>
      </VStack>
    </Card>
  )
}

function JoinButtons({ code }: { code: string }) {
  const { ready, authenticated } = useApi()
  const join = useJoinGroup()
  // Until the session is known, neither set of buttons is right: a signed-in player would briefly
  // be asked to sign in.
  if (!ready) return <Skeleton.Box height={44} />
  if (authenticated) {
    return (
      <Button
        title="Join group"
        variant="save"
        fullWidth
        loading={join.isPending}
        onPress={() => join.mutate(code, { onSuccess: ({ group_id }) => openGroup(group_id) })}
      />
    )
  }
  // These buttons push instead of replacing, so the invitation stays in the history below the
  // sign-in pages.
  return (
    <VStack gap="sm">
      <Button
        title="Sign in to join"
        variant="save"
        fullWidth
        onPress={() => router.push('/(auth)/sign-in')}
      />
      <Button
        title="Create an account"
        variant="secondary"
        fullWidth
        onPress={() => router.push('/(auth)/phone')}
      />
      <Text variant="caption" color="textSecondary" align="center">
        You will come back here once you are in.
      </Text>
    </VStack>
  )
}

/**
 * Replaces the invitation, so going back from the group doesn't return to a page that asks to join
 * it again. If the answer has no id, the list of groups opens instead. The id is turned into text
 * for the route: 42 becomes '42'.
 */
function openGroup(group_id: Id | undefined) {
  if (group_id === undefined) router.replace('/groups')
  else router.replace({ pathname: '/groups/[id]', params: { id: String(group_id) } })
}
