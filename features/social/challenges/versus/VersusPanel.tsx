/*
 * Shows the player and one opponent side by side, with the score between them, the running games
 * and the net amount below. The record query feeds that part; the names and pictures come
 * separately and may arrive later. If asked, a second part compares the overall trading figures
 * from both social profiles. Each part has its own retry, so a failure in one leaves the other
 * readable.
 */
import type { H2HRecord } from '@quorvex/api'
import { RetryRow } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { Avatar, Card, Divider, HStack, Icon, MoneyText, Skeleton, Text, VStack } from '@quorvex/ui'
import { useSocialProfile } from '../../people/queries'
import { percentText } from '../../people/texts'
import { useH2HRecord } from '../queries'

type VersusPanelProps = {
  opponentId: string
  myId: string
  /** Also compares the results of all their trading. */
  isCompared: boolean
}

/** How the player has done against one opponent. */
export function VersusPanel({ opponentId, myId, isCompared }: VersusPanelProps) {
  // There is no separate error case: after a failed load `record` is undefined, which gives a dash
  // for the score and a retry row in place of the details.
  const { data: record, isLoading, refetch } = useH2HRecord(opponentId)
  const { byId } = usePlayerNames([myId, opponentId])
  const me = byId.get(myId)
  const opponent = byId.get(opponentId)
  if (isLoading) {
    return (
      <Card>
        <Skeleton.Box height={72} />
        <Skeleton.Box height={40} />
      </Card>
    )
  }
  return (
    <Card gap="md">
      <HStack style={CENTRED} align="flex-start">
        <Face name={me?.name} avatarUrl={me?.avatarUrl} caption="You" />
        <Score record={record} />
        <Face
          name={opponent?.name}
          avatarUrl={opponent?.avatarUrl}
          caption={opponent?.name ?? 'Player'}
        />
      </HStack>
      {record ? (
        <RecordDetails record={record} />
      ) : (
        <RetryRow message="Couldn't load your record." onRetry={refetch} />
      )}
      {isCompared && (
        <>
          <Divider />
          <Comparison opponentId={opponentId} myId={myId} />
        </>
      )}
    </Card>
  )
}

/**
 * Shared by the score and the comparison, so that on a wide card both are limited to 460 and their
 * columns stay near each other.
 */
const CENTRED = { width: '100%', maxWidth: 460, alignSelf: 'center' } as const

type FaceProps = { name: string | undefined; avatarUrl: string | undefined; caption: string }

function Face({ name, avatarUrl, caption }: FaceProps) {
  return (
    <VStack gap="xs" align="center" flex={1}>
      <Avatar name={name ?? ''} uri={avatarUrl} size={44} />
      <Text variant="caption" numberOfLines={1}>
        {caption}
      </Text>
    </VStack>
  )
}

/**
 * Missing counts are taken as 0. Open games are kept out of `settled`: 3 wins, 1 loss, 1 draw and
 * 2 open give 5 settled.
 */
function countsOf({ wins = 0, losses = 0, draws = 0, open = 0 }: H2HRecord) {
  return { wins, losses, draws, open, settled: wins + losses + draws }
}

/** Shows only a dash while the record is unknown. */
function Score({ record }: { record: H2HRecord | undefined }) {
  // An unknown record gives zeros here and therefore the dash. The caption below is tied to
  // `record` itself, so a failed load doesn't claim that the two have not played.
  const { wins, losses, draws, open, settled } = countsOf(record ?? {})
  const isUnplayed = settled === 0
  const unplayed = open > 0 ? 'Nothing settled yet' : 'You have not played'
  // Draws are added only when there are some: 3 wins and 1 loss read "3–1", and with 2 draws
  // "3–1–2".
  return (
    <VStack gap="none" align="center" flex={1.2}>
      {isUnplayed ? (
        <Text variant="h3" color="textSecondary">
          —
        </Text>
      ) : (
        <Text variant="h2" numeric>
          {[wins, losses, ...(draws > 0 ? [draws] : [])].join('–')}
        </Text>
      )}
      {record && (
        <Text variant="caption" color="textSecondary" align="center">
          {isUnplayed ? unplayed : `${settled} settled`}
        </Text>
      )}
    </VStack>
  )
}

/**
 * Renders nothing when there are neither open nor settled games, since the score already says so.
 * The net amount waits for a settled game; if the record has no `net` by then, 0 is shown.
 */
function RecordDetails({ record }: { record: H2HRecord }) {
  const { open, settled } = countsOf(record)
  return (
    <>
      {open > 0 && (
        <HStack gap="xs" justify="center">
          <Icon name="clock" size={14} color="textSecondary" />
          <Text variant="caption" color="textSecondary">{`${open} still running`}</Text>
        </HStack>
      )}
      {settled > 0 && (
        <HStack gap="sm" justify="center">
          <Text variant="caption" color="textSecondary">
            Net against them
          </Text>
          <MoneyText amount={record.net ?? 0} size="numSm" tone="auto" showSign />
        </HStack>
      )}
    </>
  )
}

/**
 * Loads the two profiles as separate queries, so the figures of one side can show while the other
 * is loading or has failed.
 */
function Comparison({ opponentId, myId }: Pick<VersusPanelProps, 'opponentId' | 'myId'>) {
  const own = useSocialProfile(myId)
  const others = useSocialProfile(opponentId)
  const [mine, theirs] = [own.data, others.data]
  // Keeps only the queries that failed, so a retry doesn't load the other profile again.
  const failed = [own, others].filter(({ isLoadingError }) => isLoadingError)
  // True only once the opponent's profile has loaded and says so. Until then their column shows
  // figures without a value, not locks. The player's own column has no such case.
  const theirsPrivate = theirs?.record_private === true
  return (
    <VStack gap="sm" style={CENTRED}>
      <VStack gap="none" align="center">
        <Text variant="label" color="textSecondary">
          ALL TRADING
        </Text>
        <Text variant="caption" color="textSecondary" align="center">
          Every market, not just against each other · real money
        </Text>
      </VStack>
      <CompareRow
        label="Positions settled"
        mine={mine?.settled_positions}
        theirs={theirs?.settled_positions}
        theirsPrivate={theirsPrivate}
      />
      <CompareRow
        label="Win rate"
        mine={mine?.win_rate}
        theirs={theirs?.win_rate}
        theirsPrivate={theirsPrivate}
        percent
      />
      <CompareRow
        label="Return"
        mine={mine?.roi}
        theirs={theirs?.roi}
        theirsPrivate={theirsPrivate}
        percent
      />
      {failed.length > 0 && (
        <RetryRow
          message="Couldn't load all of these figures."
          onRetry={() => Promise.all(failed.map(({ refetch }) => refetch()))}
        />
      )}
    </VStack>
  )
}

/**
 * Undefined while a profile is loading or could not be loaded; null is accepted as no value too.
 */
type Figure = number | null | undefined

type CompareRowProps = {
  label: string
  mine: Figure
  theirs: Figure
  theirsPrivate: boolean
  /** The figures are fractions, shown as percentages. */
  percent?: boolean
}

/**
 * The widths 1, 1.4 and 1 are the same in each row, which lines the rows up as columns. With
 * `theirsPrivate` the lock replaces the figure even if one was passed.
 */
function CompareRow({ label, mine, theirs, theirsPrivate, percent = false }: CompareRowProps) {
  return (
    <HStack gap="sm">
      <Text variant="bodyMedium" numeric style={{ flex: 1 }}>
        {figureText(mine, percent)}
      </Text>
      <Text variant="caption" color="textSecondary" align="center" style={{ flex: 1.4 }}>
        {label}
      </Text>
      <HStack flex={1} justify="flex-end">
        {theirsPrivate ? (
          <Icon name="lock" size={13} color="textTertiary" />
        ) : (
          <Text variant="bodyMedium" numeric>
            {figureText(theirs, percent)}
          </Text>
        )}
      </HStack>
    </HStack>
  )
}

/**
 * Only null and undefined become a dash, so 0 settled positions read "0". For fractions the
 * missing value is left to `percentText`.
 */
function figureText(figure: Figure, isFraction: boolean): string {
  return isFraction ? percentText(figure) : String(figure ?? '—')
}
