/*
 * Shows the player's positions, orders, challenges and parlays as one long list. The portfolio
 * book is split into traded entries and parlays, the entries are grouped by contest, and a link's
 * focus and the search text decide which groups appear and in what order. While loading, after a
 * failed load or with nothing to show, a single content element takes the place of the summary and
 * the rows. Two local hooks keep track of the expanded cards and of the scroll to a followed link,
 * both working on the groups as currently filtered.
 */
import { usePortfolioV2 } from '@quorvex/exchange/books'
import {
  filterGroups,
  focusedGroup,
  parlaysIn,
  totalsOf,
  tradedEntries,
  useH2HChallenges,
  usePortfolioGroups,
} from '@quorvex/exchange/holdings'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PORTFOLIO_SHAPE, Primer } from '@quorvex/features/guidance'
import { afterInteractions, LongPage, useAfterInteractions } from '@quorvex/frame'
import { useSettingsQuery } from '@quorvex/frame/player'
import { usePullToRefresh } from '@quorvex/frame/queries'
import {
  Button,
  ContentContainer,
  EmptyState,
  PageHeader,
  Skeleton,
  spacing,
  VStack,
} from '@quorvex/ui'
import type { FlashListRef } from '@shopify/flash-list'
import { router, useLocalSearchParams } from 'expo-router'
import { useRoute } from 'expo-router/react-navigation'
import {
  type ReactElement,
  type RefObject,
  useDeferredValue,
  useEffect,
  useRef,
  useState,
} from 'react'
import { SignInToPortfolio } from '../SignInToPortfolio'
import { GameGroupCard } from './GameGroupCard'
import { GameSearch } from './GameSearch'
import { Parlays } from './Parlays'
import { PortfolioSummary } from './PortfolioSummary'
import { SetupCard } from './SetupCard'
import { useOwnChallenges } from './useOwnChallenges'

/**
 * Portfolio is a component of its own, so that its queries and state start only if the sign-in
 * wrapper renders its children.
 */
export function PortfolioScreen() {
  return (
    <SignInToPortfolio>
      <Portfolio />
    </SignInToPortfolio>
  )
}

/** The player's positions and orders for the active balance, grouped by contest. */
function Portfolio() {
  const { focus } = useLocalSearchParams<{ focus?: string }>()
  const { data: book, isLoadingError, refetch } = usePortfolioV2()
  // The settings determine the active balance, and so which positions to show.
  const settings = useSettingsQuery()
  const paddingBottom = useScrollBottomPadding()
  const refresh = usePullToRefresh(refetch)
  const isIdle = useAfterInteractions()
  const [search, setSearch] = useState('')
  // Deferred, because filtering a long list takes longer than typing a letter.
  const deferredSearch = useDeferredValue(search)

  // Before the book has loaded an empty one stands in, because the hooks below must run in each
  // render.
  const entries = tradedEntries(book ?? {})
  const parlays = parlaysIn(book ?? {})
  const challenges = useH2HChallenges()
  const challengeRows = useOwnChallenges(challenges)
  const groups = usePortfolioGroups(entries)
  const focused = focusedGroup(groups, focus)
  // The focused group moves to the front before filtering. With groups A, B and C and a focus on
  // C, the order is C, A, B.
  const shown = filterGroups(
    focused ? [focused, ...groups.filter(group => group !== focused)] : groups,
    deferredSearch,
  )
  const cards = useExpandedCards(
    shown.map(({ key }) => key),
    key => key === focused?.key || deferredSearch.trim() !== '',
  )

  // Each followed link brings a new params object, even if its parameters are the same as before.
  const { params: link } = useRoute()
  const [lastLink, setLastLink] = useState(link)
  // Setting state while rendering makes React start over before it shows anything. The old search
  // is cleared as it could hide the focused contest; a link without focus leaves it alone.
  if (link !== lastLink) {
    setLastLink(link)
    if (focus) setSearch('')
  }

  // The order of the cases matters: a failed load can leave no book, and would otherwise look like
  // endless loading. Undefined means that the summary and the rows can be shown.
  const content =
    isLoadingError || settings.isLoadingError ? (
      <EmptyState
        title="Couldn't load your portfolio"
        description="Your positions and orders are safe."
        onRetry={() => Promise.all([refetch(), settings.refetch()])}
      />
    ) : !book || !isIdle ? (
      <Placeholders />
    ) : entries.length + parlays.length + challenges.length === 0 ? (
      <NothingOpen />
    ) : undefined

  const rows = [
    ...challengeRows,
    ...(groups.length > 0
      ? [
          <VStack key="search" style={{ paddingTop: spacing.xl }}>
            <GameSearch
              groups={groups}
              matchCount={shown.length}
              search={search}
              onSearch={setSearch}
            />
          </VStack>,
        ]
      : []),
    ...shown.map(group => (
      <VStack key={group.key} style={{ paddingTop: spacing.md }}>
        <GameGroupCard
          group={group}
          isOpen={cards.isOpen(group.key)}
          onToggle={() => cards.toggle(group.key)}
        />
      </VStack>
    )),
  ]

  const list = useRef<FlashListRef<ReactElement>>(null)
  // After a link clears the search, the rows still follow the old text until the deferred value
  // catches up, so their indexes can't be used yet.
  const isListReady = content === undefined && search === deferredSearch
  // The index counts the rows above the contests too. With two challenge rows the search field is
  // at 2 and the focused contest at 3.
  const focusedRow = rows.findIndex(({ key }) => key === focused?.key)
  useScrollToRow(list, isListReady ? focusedRow : undefined, link)

  return (
    <LongPage
      ref={list}
      rows={content ? [] : rows}
      refreshing={refresh.refreshing}
      onRefresh={refresh.onRefresh}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={{ paddingBottom }}
      header={
        <ContentContainer width="wide">
          <PageHeader
            title="Portfolio"
            actions={
              <Button
                title="History"
                leftIcon="clock"
                variant="secondary"
                size="sm"
                onPress={() => router.push('/portfolio/history')}
              />
            }
            filters={<Primer item={PORTFOLIO_SHAPE} />}
          />
          <VStack gap="xl">
            <SetupCard />
            {content ?? <PortfolioSummary totals={totalsOf(entries)} entries={entries} />}
          </VStack>
        </ContentContainer>
      }
      ListFooterComponent={content ? undefined : <Parlays entries={parlays} />}
    />
  )
}

/** Scrolls to the row that a link refers to, once for each followed link. */
function useScrollToRow(
  list: RefObject<FlashListRef<ReactElement> | null>,
  /** -1 if there is no such row, undefined until that is known. */
  index: number | undefined,
  link: unknown,
) {
  const scrolledFor = useRef<unknown>(undefined)
  useEffect(() => {
    // An undefined index leaves the link unmarked, so the effect tries again once the rows are
    // ready.
    if (index === undefined || scrolledFor.current === link) return
    // Marked before the check for a missing row, so that a contest that turns up later doesn't
    // move the page.
    scrolledFor.current = link
    if (index < 0) return
    afterInteractions(() => void list.current?.scrollToIndex({ index, animated: false }))
  }, [list, index, link])
}

/**
 * Stores which cards are expanded. A card gets its initial state when it first appears, and then only the
 * player changes it. The cards can't store this themselves, because the list unmounts those scrolled far
 * away.
 */
function useExpandedCards(keys: string[], isInitiallyOpen: (key: string) => boolean) {
  const [cards, setCards] = useState<Record<string, boolean>>({})
  // The two checks find removed and added keys. The keys must be distinct, as a duplicate would
  // keep the lengths apart and each render would set the state again.
  if (keys.length !== Object.keys(cards).length || keys.some(key => !(key in cards))) {
    // Cards that are no longer shown are dropped here, so one that a search hid starts anew when
    // it returns.
    setCards(Object.fromEntries(keys.map(key => [key, cards[key] ?? isInitiallyOpen(key)])))
  }
  return {
    isOpen: (key: string) => cards[key] ?? false,
    toggle: (key: string) => setCards(before => ({ ...before, [key]: !before[key] })),
  }
}

function Placeholders() {
  return (
    <VStack gap="lg">
      <Skeleton.Box height={84} />
      <Skeleton.Text variant="label" width={110} />
      <Skeleton.Box height={240} />
    </VStack>
  )
}

function NothingOpen() {
  return (
    <EmptyState
      icon="chart-column"
      title="Nothing open yet"
      description="Your positions, open orders and parlays land here once you place your first order."
      actionLabel="Browse markets"
      onAction={() => router.push('/markets')}
      linkLabel="See your history"
      onLink={() => router.push('/portfolio/history')}
    />
  )
}
