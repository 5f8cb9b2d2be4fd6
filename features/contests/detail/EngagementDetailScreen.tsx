/*
 * Loads a contest by the key in the route and lays out its page, or an error state if there is
 * nothing to show. The screen owns the query, the refreshing and the scroll frame, and hands the
 * loaded contest to an inner page. That page works out what the player may do, and holds the open
 * tab, the open sheet and the pressed standings row. It also remembers how the player stood when
 * the page opened, which decides whether their score and privacy choice go above or below the
 * game.
 */
import type { EngagementDetail, Id } from '@quorvex/api'
import {
  engagementIdOf,
  useEngagement,
  useIsAdmin,
  useJoinEngagement,
} from '@quorvex/exchange/engagements'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { Primer, useRecordEvidence } from '@quorvex/features/guidance'
import { PushPrimer } from '@quorvex/features/notifications'
import { ThreadPreview } from '@quorvex/features/social'
import { ErrorBoundary, goBack } from '@quorvex/frame'
import { isTransient } from '@quorvex/frame/freshness'
import { errorMessage, usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Button,
  ContentContainer,
  EmptyState,
  HStack,
  KeepState,
  SectionHeader,
  SegmentedControl,
  Skeleton,
  spacing,
  useBreakpoint,
  usePressCover,
  VStack,
} from '@quorvex/ui'
import { Stack, useLocalSearchParams } from 'expo-router'
import { type ComponentType, type ReactNode, Suspense, useState } from 'react'
import { RefreshControl } from 'react-native'
import { PlayFooterBar, PlayFooterProvider } from '../frame/PlayFooter'
import { PlayScrollProvider, PlayScrollView } from '../frame/PlayScroll'
import { ManagePanel } from '../manage/ManagePanel'
import { contestKindOf } from '../play/kinds'
import { PlaySurface } from '../play/PlaySurface'
import type { EntryHeader, EntrySheetProps } from '../play/playProps'
import { AddToGroupSheet } from './AddToGroupSheet'
import { ContestPrivacyControl } from './ContestPrivacyControl'
import { decodeEngagementKey } from './decodeEngagementKey'
import { EngagementHeader, OwnFigure } from './EngagementHeader'
import { entryPermissions } from './entryPermissions'
import { JoinButton } from './JoinButton'
import { LeaveButton } from './LeaveButton'
import { StandingsTab } from './StandingsTab'
import { useStandings } from './useStandings'

/** The page of one contest: its details, joining, playing and the standings. */
export function EngagementDetailScreen() {
  const { engagement_key } = useLocalSearchParams<{ engagement_key?: string }>()
  const key = decodeEngagementKey(engagement_key)
  const contest = useEngagement(key)
  const { refreshing, onRefresh } = usePullToRefresh(contest.refetch)
  const paddingBottom = useScrollBottomPadding()

  // `isLoadingError` covers a load that failed with no data to show. If a later refetch fails, the
  // page stays up with the data it has. An answer that holds no engagement counts as a failure
  // too, and then there may be no error to describe, hence the fallback text below.
  if (key === '' || contest.isLoadingError || (contest.data && !contest.data.engagement)) {
    // Trying again is offered just for errors that may pass. For the others, the one way on is
    // back to the contests.
    const buttonProps = isTransient(contest.error)
      ? { onRetry: contest.refetch }
      : { actionLabel: 'Go back', onAction: () => goBack('/contests') }
    return (
      <EmptyState
        tone="error"
        title="Couldn't load this contest"
        description={contest.error ? errorMessage(contest.error) : 'It may have been removed.'}
        {...buttonProps}
      />
    )
  }
  // The `key` on the page remounts it when the route changes to another contest. Without it, the
  // chosen tab, the open sheet and the remembered initial state would carry over from the previous
  // contest.
  return (
    <PlayScrollProvider>
      <PlayFooterProvider>
        <PlayScrollView
          keyboardShouldPersistTaps="handled"
          refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
        >
          <ContentContainer width="wide" style={{ paddingTop: spacing.lg, paddingBottom }}>
            {contest.data ? (
              <ContestPage
                key={key}
                contest={contest.data}
                isEntryKnown={!contest.isPlaceholderData}
              />
            ) : (
              <PageSkeleton />
            )}
          </ContentContainer>
        </PlayScrollView>
        <PlayFooterBar />
      </PlayFooterProvider>
    </PlayScrollProvider>
  )
}

/**
 * Stands in for the page inside the same scroll view, so pulling to refresh also works during the
 * first load.
 */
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

/**
 * Serves as the fixed width of the standings column and as the flex basis of the game column. Both
 * therefore fit in one row from 680 plus the gap. In less space the standings wrap below, and the
 * game grows to fill its row.
 */
const STANDINGS_WIDTH = 340

type ContestPageProps = {
  contest: EngagementDetail
  /** False right after signing in, until the contest has been refetched: the player may already be in it. */
  isEntryKnown: boolean
}

/**
 * Expects to be mounted anew for each contest, since its state is never reset when the `contest`
 * prop changes.
 */
function ContestPage({ contest, isEntryKnown }: ContestPageProps) {
  const { engagement } = contest
  const { engagement_key, engagement_type, market_type } = engagement
  const { authenticated } = useApi()
  const { isDesktop } = useBreakpoint()
  const isOrganiser = useIsAdmin(engagement)
  const recordEvidence = useRecordEvidence()
  // The mutation lives here and not in the join button, because the button goes away when
  // `canJoin` turns false, while `join.isSuccess` is still needed to show the push primer.
  const join = useJoinEngagement(engagement_key, () => recordEvidence(['contest.joined']))
  const [chosenTab, setChosenTab] = useState<Tab>('play')
  // One value for all three sheets, so that at most one of them is visible at a time.
  const [openSheet, setOpenSheet] = useState<'rules' | 'group' | 'entry'>()
  // Survives the closing of the sheet, because `closeSheet` clears `openSheet` alone. The entry
  // sheet stays mounted with `visible` false until another row is pressed and replaces the entry.
  const [entry, setEntry] = useState<{ playerId: Id; header: EntryHeader }>()
  const closeSheet = () => setOpenSheet(undefined)

  const { isIn, isShutOut, canPlay, canJoin, canLeave } = entryPermissions(engagement)
  // The string changes when "Join" or "Leave" appears or goes, for example from "true false" to
  // "false true" after joining. Anything else that decides about a button in the covered part
  // would have to be added to it.
  const { cover, pressCover } = usePressCover(`${canJoin} ${canLeave}`)
  const kind = contestKindOf(engagement_type)
  // The header draws the player's own figure when the engagement has `my_entry`, so this copy is
  // how the page keeps the figure out of it.
  const { my_entry, ...withoutEntry } = engagement
  /** Whether the player was in the contest, and had an entry, when the page opened. */
  const [initialState, setInitialState] = useState<{ isIn: boolean; hasEntry: boolean }>()
  // Set during rendering, so React renders again with the new state before it shows anything. The
  // check on `initialState` makes this happen once, which prevents an endless loop and keeps the
  // first known answer. Waiting for `isEntryKnown` matters: otherwise a player who is already in
  // could be remembered as not being in.
  if (isEntryKnown && !initialState) setInitialState({ isIn, hasEntry: my_entry !== undefined })
  // In some contests, the first purchase or stake creates the entry. The page then shows more, such as the
  // player's score. This goes below the game, so that the game doesn't move while the player continues.
  const isJoiningByPlaying = kind?.needsNoJoining === true && initialState?.isIn === false
  // Take a player who opens the page with no entry, in a contest that needs no joining: `{ isIn:
  // false, hasEntry: false }` is remembered. After the first stake, `my_entry` arrives, but this
  // stays true, so the figure appears below the game. If an entry existed at the start, the figure
  // was in the header already and stays there.
  const showsFigureBelow = isJoiningByPlaying && !initialState?.hasEntry
  // Built once and placed in one of two spots, above the tabs or below the game, depending on
  // `isJoiningByPlaying`. It must not be rendered in both.
  const privacy = isIn && (
    <ContestPrivacyControl
      engagement_key={engagement_key}
      engagement_type={engagement_type}
      engagement_id={engagementIdOf(engagement)}
    />
  )
  // On desktop the standings stand beside the game and need no tab. If "Play" is the one tab left,
  // the control that switches tabs is not shown at all.
  const tabs = [
    { value: 'play', label: 'Play' } as const,
    ...(isDesktop ? [] : [{ value: 'leaderboard', label: 'Leaderboard' } as const]),
    ...(isOrganiser ? [{ value: 'manage', label: 'Manage' } as const] : []),
  ]
  // The chosen tab can disappear, for example when a window showing "Leaderboard" is widened to
  // desktop size. The page then shows "Play" but keeps `chosenTab`, so narrowing the window brings
  // the leaderboard back.
  const tab = tabs.some(({ value }) => value === chosenTab) ? chosenTab : 'play'
  // Shared by the leaderboard tab and the desktop column. Rows get a press handler if this kind of
  // contest has an entry sheet and `showsEntries` doesn't refuse. A kind without `showsEntries`
  // counts as allowing it.
  const standings = {
    engagementKey: engagement_key,
    marketType: market_type,
    onEntry:
      kind?.EntrySheet && (kind.showsEntries?.(engagement) ?? true)
        ? (playerId: Id, header: EntryHeader) => {
            setEntry({ playerId, header })
            setOpenSheet('entry')
          }
        : undefined,
  }
  // The sheets sit in their own `Suspense`, so one that suspends while loading leaves the rest of
  // the page in place. The error boundary around the chat likewise keeps a crash there from taking
  // down the game.
  return (
    <VStack gap="lg">
      <Stack.Screen options={{ title: engagement.title }} />
      {/* Parts that appear or disappear here move the whole page, such as "Leave" when it gets too late. */}
      <VStack gap="lg" onLayout={cover}>
        <EngagementHeader
          engagement={showsFigureBelow ? withoutEntry : engagement}
          onRules={kind?.RulesSheet && (() => setOpenSheet('rules'))}
        />
        <ErrorBoundary>
          <ThreadPreview
            anchorType="engagement"
            anchorKey={engagement_key}
            title="Chat"
            placeholder="Talk to the others in this contest"
          />
        </ErrorBoundary>
        {kind?.tip && <Primer item={kind.tip} />}
        {canJoin && <JoinButton engagement={engagement} join={join} disabled={!isEntryKnown} />}
        {isShutOut && <Button title="This contest is full" size="lg" fullWidth disabled />}
        {canLeave && <LeaveButton contest={contest} />}
        {join.isSuccess && <PushPrimer moment="contest-joined" />}
        {!isJoiningByPlaying && privacy}
        {authenticated && (
          <Button
            title="Add to a group"
            variant="outline"
            fullWidth
            leftIcon="users"
            onPress={() => setOpenSheet('group')}
          />
        )}
        {tabs.length > 1 && <SegmentedControl options={tabs} value={tab} onChange={setChosenTab} />}
      </VStack>
      {isOrganiser && (
        <TabPage isOpen={tab === 'manage'}>
          <ManagePanel contest={contest} />
        </TabPage>
      )}
      <TabPage isOpen={tab === 'leaderboard'}>
        <StandingsTab {...standings} />
      </TabPage>
      <TabPage isOpen={tab === 'play'}>
        <HStack align="flex-start" gap="xl" style={{ flexWrap: 'wrap' }}>
          {/* The trade ticket can leave too little width for both columns: the standings then wrap below. */}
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
      </TabPage>
      {showsFigureBelow && my_entry && <OwnFigure entry={my_entry} />}
      {isJoiningByPlaying && privacy}
      <AddToGroupSheet
        engagementKey={engagement_key}
        visible={openSheet === 'group'}
        onClose={closeSheet}
      />
      <Suspense>
        {kind?.RulesSheet && (
          <kind.RulesSheet detail={contest} visible={openSheet === 'rules'} onClose={closeSheet} />
        )}
        {kind?.EntrySheet && entry && (
          <OpenEntry
            {...entry}
            Entry={kind.EntrySheet}
            detail={contest}
            visible={openSheet === 'entry'}
            onClose={closeSheet}
          />
        )}
      </Suspense>
      {pressCover}
    </VStack>
  )
}

/**
 * The sheet component is passed as a prop, so that one wrapper can serve the different sheets of
 * all kinds of contests.
 */
type OpenEntryProps = EntrySheetProps & { Entry: ComponentType<EntrySheetProps> }

/**
 * Keeps the header of the sheet up to date with the standings. If the entrant is no longer in the
 * standings, the header stays as it was when their row was pressed.
 */
function OpenEntry({ Entry, ...sheet }: OpenEntryProps) {
  // `header` is the one captured at the press. It serves until the standings have a newer one for
  // this player.
  const { detail, playerId, header, visible } = sheet
  const { engagement_key, market_type } = detail.engagement
  const { headerOf } = useStandings(engagement_key, market_type, visible)
  // `header` has to come after the spread, which contains the old header and would otherwise
  // overwrite the fresh one.
  return <Entry {...sheet} header={headerOf(playerId) ?? header} />
}

/** Keeps a tab's state while another tab is open. A hidden tab fetches nothing, and screen readers skip it. */
function TabPage({ isOpen, children }: { isOpen: boolean; children: ReactNode }) {
  // Starts true for the tab that is open at first. The other tabs mount nothing until they are
  // opened, so their queries don't run in advance.
  const [wasOpened, setWasOpened] = useState(isOpen)
  // Goes from false to true once and never back, so setting it during rendering can't loop.
  if (isOpen && !wasOpened) setWasOpened(true)
  // Before the first opening this returns `false`, which React renders as nothing. Afterwards the
  // children stay mounted and just `isShown` changes.
  return wasOpened && <KeepState isShown={isOpen}>{children}</KeepState>
}
