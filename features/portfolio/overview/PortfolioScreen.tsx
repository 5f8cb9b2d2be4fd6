import type { MarketType } from '@quorvex/api'
import { usePortfolioV2, useShownUnit } from '@quorvex/exchange/books'
import {
  filterGroups,
  focusedGroup,
  parlaysIn,
  totalsOf,
  tradedEntries,
  useH2HChallenges,
  useIsPriced,
  usePortfolioGroups,
} from '@quorvex/exchange/holdings'
import { currencyOf } from '@quorvex/exchange/money'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PORTFOLIO_SHAPE, Primer, useGuidanceState } from '@quorvex/features/guidance'
import { SignInFirst, useAfterInteractions, useSideAnswer } from '@quorvex/frame'
import { hasPassed, useNow } from '@quorvex/frame/dates'
import { BALANCES, useMe } from '@quorvex/frame/player'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { useUnheard } from '@quorvex/frame/writes'
import {
  Button,
  ContentContainer,
  CurrencyContext,
  EmptyState,
  PageHeader,
  Skeleton,
  spacing,
  VStack,
} from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { useDeferredValue, useState } from 'react'
import { FlatList, RefreshControl } from 'react-native'
import { Challenges } from './Challenges'
import { GameGroupCard } from './GameGroupCard'
import { GameSearch } from './GameSearch'
import { Parlays } from './Parlays'
import { PortfolioSummary } from './PortfolioSummary'
import { SetupCard } from './SetupCard'

export function PortfolioScreen() {
  return (
    <SignInFirst
      icon="briefcase"
      title="Your portfolio"
      description="Sign in to place orders and track your positions."
    >
      <Portfolio />
    </SignInFirst>
  )
}

/** What the player has in the book of the active balance, contest by contest. */
function Portfolio() {
  const { focus } = useLocalSearchParams<{ focus?: string }>()
  const { unit, isNamed } = useShownUnit()
  const { data: book, isLoadingError, refetch } = usePortfolioV2(unit)
  // What is missing in the profile stands above the book.
  const profile = useSideAnswer(useMe(), book !== undefined)
  const paddingBottom = useScrollBottomPadding()
  const refresh = usePullToRefresh(refetch)
  const isAtRest = useAfterInteractions()
  const [search, setSearch] = useState('')
  // Keys come faster than a long list can follow.
  const wanted = useDeferredValue(search)
  // Only what the player chose. The list drops cards far from the screen, so they can't know it.
  const [openCards, setOpenCards] = useState<Record<string, boolean>>({})

  const entries = tradedEntries(book ?? {})
  const parlays = parlaysIn(book ?? {})
  const totals = totalsOf(entries)
  const isPriced = useIsPriced(entries)
  // One answer brings the prices of all positions. A head-to-head has no value before its result.
  const areValuesAwaited =
    useSideAnswer({ isPending: !isPriced && totals.invested > totals.inHeadToHeads }) === 'awaited'
  const challenges = useH2HChallenges(unit)
  const groups = usePortfolioGroups(entries)
  const focused = focusedGroup(groups, focus)
  const shown = filterGroups(
    focused ? [focused, ...groups.filter(group => group !== focused)] : groups,
    wanted,
  )

  const content = isLoadingError ? (
    <EmptyState
      title="Couldn't load your portfolio"
      description="Your positions and orders are safe."
      onRetry={refetch}
    />
  ) : !book || !isAtRest || profile === 'awaited' ? (
    <Placeholders />
  ) : entries.length + parlays.length + challenges.length === 0 ? (
    <NothingOpen />
  ) : undefined

  return (
    <CurrencyContext value={currencyOf(unit)}>
      <FlatList
        data={content ? [] : shown}
        keyExtractor={({ key }) => key}
        renderItem={({ item: group }) => {
          const isOpen =
            openCards[group.key] ?? (group.key === focused?.key || wanted.trim() !== '')
          return (
            <ContentContainer width="wide" style={{ paddingTop: spacing.md }}>
              <GameGroupCard
                group={group}
                isValueAwaited={areValuesAwaited}
                isOpen={isOpen}
                onToggle={() => setOpenCards({ ...openCards, [group.key]: !isOpen })}
              />
            </ContentContainer>
          )
        }}
        refreshControl={<RefreshControl {...refresh} />}
        windowSize={5}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ paddingBottom }}
        ListHeaderComponent={
          <ContentContainer width="wide">
            <PageHeader
              title="Portfolio"
              subtitle={isNamed ? bookName(unit) : undefined}
              actions={
                <Button
                  title="History"
                  leftIcon="clock"
                  variant="secondary"
                  size="sm"
                  onPress={() => router.push('/portfolio/history')}
                />
              }
            />
            <VStack gap="xl">
              <Primer item={PORTFOLIO_SHAPE} />
              {profile === 'here' && <SetupCard />}
              {content ?? (
                <>
                  {/* Parlays and challenges tell of their own stakes: a sum of nothing would deny them. */}
                  {entries.length > 0 && (
                    <PortfolioSummary
                      totals={totals}
                      entries={entries}
                      isValueAwaited={areValuesAwaited}
                    />
                  )}
                  <Challenges challenges={challenges} />
                  {groups.length > 0 && (
                    <GameSearch
                      groups={groups}
                      shown={shown.length}
                      search={search}
                      onSearch={setSearch}
                    />
                  )}
                </>
              )}
            </VStack>
          </ContentContainer>
        }
        ListFooterComponent={content ? undefined : <Parlays entries={parlays} />}
      />
    </CurrencyContext>
  )
}

function bookName(unit: MarketType | undefined): string | undefined {
  return unit === 'FREE' ? BALANCES.zelto.label : 'Real money'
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

/** Most orders are answered at once: nobody needs to read of those. */
const SILENCE_MS = 3_000

function NothingOpen() {
  const [unheard] = useUnheard('buy')
  const silentFrom = unheard && unheard.leftAtThere + SILENCE_MS
  const isSilent = hasPassed(silentFrom, useNow(silentFrom))
  const { evidence, graduatedAt } = useGuidanceState().data?.guidance ?? {}
  // Of who needs no tips any more, nobody notes a first order.
  const isBeginner = evidence?.['order.placed'] === undefined && !graduatedAt
  if (isSilent) {
    return (
      <EmptyState
        icon="clock"
        title="Your last order has no answer yet"
        description="It may still go through. Once it stands, it shows here."
      />
    )
  }
  return (
    <EmptyState
      icon="chart-column"
      title="Nothing open yet"
      description={`Your positions, open orders and parlays land here${isBeginner ? ' once you place your first order' : ''}.`}
      actionLabel="Browse markets"
      onAction={() => router.push('/markets')}
      linkLabel="See your history"
      onLink={() => router.push('/portfolio/history')}
    />
  )
}
