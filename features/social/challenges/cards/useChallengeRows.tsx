import type { H2HChallenge, Id } from '@quorvex/api'
import {
  gameKey,
  gameTitleFrom,
  type H2HChallengeRow,
  useEventsForPortfolio,
} from '@quorvex/exchange/holdings'
import { CoveredRow, LoadingErrorCard } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { Grid, SectionHeader, spacing, Text, useBreakpoint, VStack } from '@quorvex/ui'
import { type ReactElement, useState } from 'react'
import { Pressable, View } from 'react-native'
import { usePortfolioChallenges } from '../queries'
import type { Shown } from '../stableChallenges'
import { ChallengeCard } from './ChallengeCard'
import { H2HCard } from './H2HCard'

const MIN_CARD_WIDTH = 300
const GAP = 'md'

type PortfolioSection = {
  /** Stays the same when the title changes. */
  id: string
  title: string
  challenges: Shown<H2HChallengeRow>[]
  /** Shows the number of open ones beside the title, if there are several. */
  isCounted?: boolean
  /** Shows only the first open ones until the player unfolds the section, because the page goes on below. */
  isFolded?: boolean
}

type PendingSection = {
  waitingFor: 'you' | 'them'
  challenges: H2HChallenge[]
  /** The query that loads the challenges. */
  list: { isLoadingError: boolean; refetch: () => unknown }
}

/**
 * Renders challenges as rows of a `LongPage`. There may be hundreds, so their names and games are requested
 * all at once. `listed` are challenges that may no longer be in the player's portfolio.
 */
export function useChallengeRows(listed: H2HChallenge[] = []) {
  const portfolio = new Map(usePortfolioChallenges().map(row => [String(row.order_id), row]))
  const { byId: players } = usePlayerNames([
    ...[...portfolio.values()].map(({ opponentId }) => opponentId),
    ...listed.map(({ opponent }) => opponent?.player_id),
  ])
  const games = useEventsForPortfolio(
    listed.filter(({ order_id }) => !portfolio.has(String(order_id))),
  )
  const cardsInRow = useCardsInRow()
  // A new challenge can make its row taller, and so move the rows below it.
  const idsOnPage = [...portfolio.keys(), ...listed.map(({ order_id }) => order_id)].join()
  const [unfolded, setUnfolded] = useState<string[]>([])

  /** A section with head-to-heads from the player's portfolio. Empty if there are none. */
  const portfolioRows = ({
    id,
    title,
    challenges,
    isCounted,
    isFolded,
  }: PortfolioSection): ReactElement[] => {
    if (challenges.length === 0) return []
    const open = challenges.filter(({ isGone }) => !isGone)
    const count = open.length
    // Three fill a row of the widest grid. On a phone, two leave room for what follows.
    const maxFolded = cardsInRow === 1 ? 2 : 3
    const isOpen = !isFolded || unfolded.includes(id)
    const lastFolded = open[maxFolded - 1]
    const folded = lastFolded ? challenges.slice(0, challenges.indexOf(lastFolded) + 1) : challenges
    return [
      <Heading
        key={id}
        title={isCounted && count > 1 ? `${title} · ${count}` : title}
        right={
          isFolded && count > maxFolded ? (
            <FoldButton
              count={count}
              isOpen={isOpen}
              onPress={() =>
                setUnfolded(isOpen ? unfolded.filter(other => other !== id) : [...unfolded, id])
              }
            />
          ) : undefined
        }
      />,
      ...cardRows(id, isOpen ? challenges : folded, cardsInRow, idsOnPage, h2h => (
        <H2HCard key={h2h.order_id} h2h={h2h} opponent={players.get(h2h.opponentId ?? '')} />
      )),
    ]
  }

  /** A section with pending challenges that the player has received or sent. */
  const pendingRows = ({ waitingFor, challenges, list }: PendingSection): ReactElement[] => {
    const title = `Waiting on ${waitingFor}`
    if (list.isLoadingError) {
      const message = `Couldn't load the challenges you ${waitingFor === 'you' ? 'received' : 'sent'}.`
      return [
        <VStack key={title} style={{ paddingTop: spacing.lg }}>
          <LoadingErrorCard message={message} onRetry={list.refetch} />
        </VStack>,
      ]
    }
    if (challenges.length === 0) return []
    return [
      <Heading
        key={title}
        title={title}
        note={
          waitingFor === 'them'
            ? 'The stake on a pending challenge is already reserved out of your balance.'
            : undefined
        }
      />,
      ...cardRows(title, challenges, cardsInRow, idsOnPage, challenge => {
        const { order_id, event_id, opponent } = challenge
        const portfolioRow = portfolio.get(String(order_id))
        const key = gameKey(challenge)
        return (
          <ChallengeCard
            key={order_id}
            challenge={challenge}
            direction={waitingFor === 'you' ? 'received' : 'sent'}
            opponent={players.get(String(opponent?.player_id))}
            title={portfolioRow?.title ?? challenge.title}
            game={portfolioRow?.contestTitle ?? (key && gameTitleFrom(games.get(key), event_id))}
          />
        )
      }),
    ]
  }
  return { portfolioRows, pendingRows }
}

/** `LongPage` renders row by row. Six cards in each row fill all lines of a grid with two or three columns. */
function useCardsInRow(): number {
  const { width, gutter } = useBreakpoint()
  return width - 2 * gutter < 2 * MIN_CARD_WIDTH + spacing[GAP] ? 1 : 6
}

function cardRows<Challenge extends { order_id: Id }>(
  section: string,
  challenges: Challenge[],
  cardsInRow: number,
  /** The challenges on the whole page. */
  idsOnPage: string,
  renderCard: (challenge: Challenge) => ReactElement,
): ReactElement[] {
  const ids = challenges.map(({ order_id }) => order_id)
  return Array.from({ length: Math.ceil(ids.length / cardsInRow) }, (_, index) => {
    const first = index * cardsInRow
    return (
      <View
        key={`${section} ${cardsInRow === 1 ? ids[first] : index}`}
        style={{ paddingTop: spacing[index > 0 ? GAP : 'sm'] }}
      >
        <CoveredRow content={idsOnPage}>
          <Grid min={MIN_CARD_WIDTH} gap={GAP}>
            {challenges.slice(first, first + cardsInRow).map(renderCard)}
          </Grid>
        </CoveredRow>
      </View>
    )
  })
}

type HeadingProps = { title: string; note?: string; right?: ReactElement }

function Heading({ title, note, right }: HeadingProps) {
  return (
    <VStack gap="sm" style={{ paddingTop: spacing.lg }}>
      <SectionHeader title={title} right={right} />
      {note && (
        <Text variant="caption" color="textSecondary">
          {note}
        </Text>
      )}
    </VStack>
  )
}

type FoldButtonProps = { count: number; isOpen: boolean; onPress: () => void }

function FoldButton({ count, isOpen, onPress }: FoldButtonProps) {
  return (
    <Pressable role="button" aria-expanded={isOpen} hitSlop={12} onPress={onPress}>
      <Text variant="label" color="link">
        {isOpen ? 'Show fewer' : `Show all ${count}`}
      </Text>
    </Pressable>
  )
}
