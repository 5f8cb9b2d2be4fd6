import type { EngagementDetail, EngagementRecord, Id } from '@quorvex/api'
import {
  closingOf,
  engagementIdOf,
  useEngagement,
  useIsAdmin,
  useLeaveEngagement,
} from '@quorvex/exchange/engagements'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { Primer } from '@quorvex/features/guidance'
import { PushPrimer } from '@quorvex/features/notifications'
import { ThreadPreview } from '@quorvex/features/social'
import { Beside, goBack, useConfirm } from '@quorvex/frame'
import { useNow } from '@quorvex/frame/dates'
import { errorMessage, isNotFound, usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Button,
  ContentContainer,
  EmptyState,
  HStack,
  SectionHeader,
  SegmentedControl,
  Skeleton,
  spacing,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { type ReactNode, Suspense, useState } from 'react'
import { RefreshControl, ScrollView } from 'react-native'
import { PlayFooterBar, PlayFooterProvider } from '../frame/PlayFooter'
import { PlayScrollProvider, PlayScrollView } from '../frame/PlayScroll'
import { hasJoined, useJoinedEvidence } from '../joined'
import { ManagePanel } from '../manage/ManagePanel'
import { kindOf } from '../play/kinds'
import { PlaySurface } from '../play/PlaySurface'
import type { EntryHeader } from '../play/playProps'
import { InviteCodeEntry } from '../tab/InviteCodeEntry'
import { AddToGroupSheet } from './AddToGroupSheet'
import { ContestPrivacyControl } from './ContestPrivacyControl'
import { EngagementHeader } from './EngagementHeader'
import { entering, joinCost } from './entering'
import { JoinButton } from './JoinButton'
import { readEngagementKey } from './readEngagementKey'
import { StandingsTab } from './StandingsTab'

/** One contest: what it is about, joining it, playing it and how everybody stands. */
export function EngagementDetailScreen() {
  const { engagement_key } = useLocalSearchParams<{ engagement_key?: string }>()
  const key = readEngagementKey(engagement_key)
  const contest = useEngagement(key)
  const { refreshing, onRefresh } = usePullToRefresh(contest.refetch)
  const paddingBottom = useScrollBottomPadding()

  if (key === '' || contest.isLoadingError) {
    return <ContestUnavailable error={contest.error} onRetry={() => void contest.refetch()} />
  }
  return (
    <PlayScrollProvider>
      <PlayFooterProvider>
        <PlayScrollView
          keyboardShouldPersistTaps="handled"
          refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
        >
          <ContentContainer width="wide" style={{ paddingTop: spacing.lg, paddingBottom }}>
            {contest.data ? <ContestPage key={key} contest={contest.data} /> : <PageSkeleton />}
          </ContentContainer>
        </PlayScrollView>
        <PlayFooterBar />
      </PlayFooterProvider>
    </PlayScrollProvider>
  )
}

type ContestUnavailableProps = { error: Error | null; onRetry: () => void }

function ContestUnavailable({ error, onRetry }: ContestUnavailableProps) {
  const { authenticated } = useApi()
  const leave = () => goBack('/contests')
  const isUnknown = error !== null && isNotFound(error)
  // One by invitation is shown only to those who are known to be invited.
  if (isUnknown && !authenticated) {
    return (
      <EmptyState
        icon="lock"
        title="Couldn't load this contest"
        description="It may be by invitation only. Sign in to see whether you’re invited."
        actionLabel="Sign in"
        onAction={() => router.push('/(auth)/phone')}
        linkLabel="Go back"
        onLink={leave}
      />
    )
  }
  const canRetry = error !== null && !isUnknown
  const reason = (
    <EmptyState
      tone="error"
      title="Couldn't load this contest"
      description={error ? errorMessage(error) : 'It may have been removed.'}
      actionLabel={canRetry ? 'Try again' : 'Go back'}
      onAction={canRetry ? onRetry : leave}
      linkLabel={canRetry ? 'Go back' : undefined}
      onLink={leave}
    />
  )
  if (!isUnknown) return reason
  // A private contest is unknown to whoever has only its address, until they enter its code.
  return (
    <ScrollView keyboardShouldPersistTaps="handled">
      <ContentContainer style={{ paddingVertical: spacing.lg, gap: spacing.lg }}>
        {reason}
        <InviteCodeEntry
          onFound={({ engagement_key }) =>
            router.replace({ pathname: '/contests/[engagement_key]', params: { engagement_key } })
          }
        />
      </ContentContainer>
    </ScrollView>
  )
}

function PageSkeleton() {
  return (
    <VStack gap="lg">
      <Skeleton.Box width={200} height={40} />
      <Skeleton.Box height={92} />
      <Skeleton.Box height={44} />
      <Skeleton.List count={3} height={64} />
    </VStack>
  )
}

type Tab = 'play' | 'leaderboard' | 'manage'

const STANDINGS_WIDTH = 340

const leaving = (engagement: EngagementRecord) => ({
  title: 'Leave this contest?',
  message: [
    'You give up your place, and all that you picked here is gone.',
    joinCost(engagement).cost > 0 && 'What you paid comes back.',
  ]
    .filter(Boolean)
    .join(' '),
  confirmLabel: 'Leave',
  cancelLabel: 'Stay',
  destructive: true,
})

function ContestPage({ contest }: { contest: EngagementDetail }) {
  const { engagement, detail } = contest
  const locksAt = 'picks_lock_at' in detail ? detail.picks_lock_at : undefined
  const { engagement_key, engagement_type, market_type } = engagement
  const { authenticated } = useApi()
  const { isDesktop } = useBreakpoint()
  const isOrganiser = useIsAdmin(engagement)
  const leave = useLeaveEngagement()
  const confirm = useConfirm()
  const [chosenTab, setChosenTab] = useState<Tab>('play')
  const [openSheet, setOpenSheet] = useState<'rules' | 'group' | 'entry'>()
  const [entry, setEntry] = useState<{ playerId: Id; header: EntryHeader }>()
  const closeSheet = () => setOpenSheet(undefined)
  const [hadJoined] = useState(hasJoined(engagement))
  useJoinedEvidence([engagement])

  const now = useNow([closingOf(engagement), locksAt])
  const { isIn, canPlay, canJoin, canLeave } = entering(contest, now)
  // Nobody else can see a draft, and whom one by invitation lets in is its organiser's to say.
  const canShare =
    authenticated && engagement.status !== 'draft' && (isOrganiser || !engagement.invite_only)
  const kind = kindOf(engagement_type)
  const tabs = [
    { value: 'play', label: 'Play' } as const,
    ...(isDesktop ? [] : [{ value: 'leaderboard', label: 'Leaderboard' } as const]),
    ...(isOrganiser ? [{ value: 'manage', label: 'Manage' } as const] : []),
  ]
  const tab = tabs.some(({ value }) => value === chosenTab) ? chosenTab : 'play'
  const standings = {
    engagementKey: engagement_key,
    marketType: market_type,
    onEntry:
      kind?.Entry && (kind.showsEntries?.(engagement) ?? true)
        ? (playerId: Id, header: EntryHeader) => {
            setEntry({ playerId, header })
            setOpenSheet('entry')
          }
        : undefined,
  }
  const panels: Record<Exclude<Tab, 'play'>, ReactNode> = {
    leaderboard: <StandingsTab {...standings} />,
    manage: <ManagePanel contest={contest} />,
  }

  return (
    <VStack gap="lg">
      <Stack.Screen options={{ title: engagement.title }} />
      <EngagementHeader
        engagement={engagement}
        now={now}
        onRules={kind?.Rules && (() => setOpenSheet('rules'))}
      />
      <Beside>
        <ThreadPreview
          anchorType="engagement"
          anchorKey={engagement_key}
          title="Chat"
          placeholder="Talk to the others in this contest"
        />
      </Beside>
      {engagement.status === 'open' && kind?.tip && <Primer item={kind.tip} />}
      {canJoin && <JoinButton engagement={engagement} />}
      {!hadJoined && hasJoined(engagement) && <PushPrimer moment="contest-joined" />}
      {(isIn || canShare) && (
        // Side by side where there is room: the game itself comes sooner.
        <HStack align="flex-start" gap="sm" style={{ flexWrap: 'wrap', rowGap: spacing.lg }}>
          {isIn && (
            <VStack style={{ flexGrow: 1, flexBasis: 320 }}>
              <ContestPrivacyControl
                engagement_key={engagement_key}
                engagement_type={engagement_type}
                engagement_id={engagementIdOf(engagement)}
              />
            </VStack>
          )}
          {canLeave && (
            <Button
              title="Leave"
              variant="outline"
              loading={leave.isPending}
              onPress={async () => {
                if (await confirm(leaving(engagement))) leave.mutate(engagement_key)
              }}
              testID="leave-contest"
            />
          )}
          {canShare && (
            <Button
              title="Add to a group"
              variant="outline"
              leftIcon="users"
              onPress={() => setOpenSheet('group')}
            />
          )}
        </HStack>
      )}
      {tabs.length > 1 && <SegmentedControl options={tabs} value={tab} onChange={setChosenTab} />}
      {tab !== 'play' && panels[tab]}
      {/* It outlasts its tab: what was picked and not yet sent is still there. */}
      <HStack
        align="flex-start"
        gap="xl"
        style={[{ flexWrap: 'wrap' }, tab !== 'play' && { display: 'none' }]}
      >
        {/* With a ticket beside them a laptop has no room for both: the standings follow the game. */}
        <VStack style={{ flexGrow: 1, flexShrink: 1, flexBasis: STANDINGS_WIDTH, minWidth: 0 }}>
          <PlaySurface detail={contest} canPlay={canPlay} />
        </VStack>
        {isDesktop && (
          <VStack gap="sm" style={{ width: STANDINGS_WIDTH }}>
            <SectionHeader title="Standings" />
            <StandingsTab {...standings} compact />
          </VStack>
        )}
      </HStack>
      <AddToGroupSheet
        engagementKey={engagement_key}
        visible={openSheet === 'group'}
        onClose={closeSheet}
      />
      <Suspense>
        {kind?.Rules && (
          <kind.Rules detail={contest} visible={openSheet === 'rules'} onClose={closeSheet} />
        )}
        {kind?.Entry && entry && (
          <kind.Entry
            {...entry}
            detail={contest}
            visible={openSheet === 'entry'}
            onClose={closeSheet}
          />
        )}
      </Suspense>
    </VStack>
  )
}
