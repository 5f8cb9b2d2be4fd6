import type { H2HRecord, Numeric } from '@quorvex/api'
import { RetryRow } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import {
  Avatar,
  Card,
  Divider,
  HStack,
  Icon,
  MoneyText,
  NameText,
  Skeleton,
  spacing,
  Text,
  typography,
  VStack,
} from '@quorvex/ui'
import { View } from 'react-native'
import { useSocialProfile } from '../../people/queries'
import { useH2HRecord } from '../queries'

type VersusPanelProps = {
  opponentId: string
  myId: string
  /** The record comes once the page is read: room is kept for all that it may tell. */
  isLate: boolean
  /** Also with what each trades elsewhere. */
  isCompared: boolean
}

/** How the two have done against each other, and against everybody. */
export function VersusPanel({ opponentId, myId, isLate, isCompared }: VersusPanelProps) {
  const { data: record, errorUpdateCount, refetch } = useH2HRecord(opponentId)
  const { byId } = usePlayerNames([myId, opponentId])
  const me = byId.get(myId)
  const opponent = byId.get(opponentId)
  const hasFailed = !record && errorUpdateCount > 0
  return (
    <Card gap="md">
      <HStack style={CENTRED} align="flex-start">
        <Face name={me?.name} avatarUrl={me?.avatarUrl} caption="You" />
        {record ? <Score record={record} /> : <UnknownScore isAwaited={!hasFailed} />}
        <Face
          name={opponent?.name}
          avatarUrl={opponent?.avatarUrl}
          caption={opponent?.name ?? 'Player'}
        />
      </HStack>
      {record && <Standing record={record} isLate={isLate} />}
      {hasFailed && <RetryRow message="Couldn't load your record." onRetry={refetch} />}
      {!record && !hasFailed && <View style={{ height: STANDING_HEIGHT }} />}
      {isCompared && (
        <>
          <Divider />
          <Comparison opponentId={opponentId} myId={myId} />
        </>
      )}
    </Card>
  )
}

/** Two lines and the gap between them. */
const STANDING_HEIGHT = 2 * typography.caption.lineHeight + spacing.md

const CENTRED = { width: '100%', maxWidth: 460, alignSelf: 'center' } as const

type FaceProps = { name: string | undefined; avatarUrl: string | undefined; caption: string }

function Face({ name, avatarUrl, caption }: FaceProps) {
  return (
    <VStack gap="xs" align="center" flex={1}>
      <Avatar name={name ?? ''} uri={avatarUrl} size={44} />
      <NameText variant="caption" numberOfLines={1} name={caption} awaitedWidth={72} />
    </VStack>
  )
}

function countsOf({ wins = 0, losses = 0, draws = 0, open = 0 }: H2HRecord) {
  return { wins, losses, draws, open, settled: wins + losses + draws }
}

function UnknownScore({ isAwaited }: { isAwaited: boolean }) {
  return (
    <VStack gap="none" align="center" flex={1.2}>
      {isAwaited ? <Skeleton.Text variant="h2" /> : <Text variant="h2">—</Text>}
      <Text variant="caption"> </Text>
    </VStack>
  )
}

function Score({ record }: { record: H2HRecord }) {
  const { wins, losses, draws, open, settled } = countsOf(record)
  if (settled === 0) {
    return (
      <VStack gap="none" align="center" flex={1.2}>
        <Text variant="h3" color="textSecondary" style={{ lineHeight: typography.h2.lineHeight }}>
          —
        </Text>
        <Text variant="caption" color="textSecondary" align="center">
          {open > 0 ? 'Nothing settled yet' : 'You have not played'}
        </Text>
      </VStack>
    )
  }
  return (
    <VStack gap="none" align="center" flex={1.2}>
      <Text variant="h2" numeric>
        {[wins, losses, ...(draws > 0 ? [draws] : [])].join('–')}
      </Text>
      <Text variant="caption" color="textSecondary">{`${settled} settled`}</Text>
    </VStack>
  )
}

function Standing({ record, isLate }: { record: H2HRecord; isLate: boolean }) {
  const { open, settled } = countsOf(record)
  if (open + settled === 0 && !isLate) return null
  return (
    <VStack gap="md" justify="center" style={isLate && { minHeight: STANDING_HEIGHT }}>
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
          <MoneyText amount={Number(record.net) || 0} size="numSm" tone="auto" showSign />
        </HStack>
      )}
    </VStack>
  )
}

function Comparison({ opponentId, myId }: Pick<VersusPanelProps, 'opponentId' | 'myId'>) {
  const own = useSocialProfile(myId)
  const others = useSocialProfile(opponentId)
  const [mine, theirs] = [own.data, others.data]
  const failed = [own, others].filter(({ isLoadingError }) => isLoadingError)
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

type Figure = Numeric | null | undefined

type CompareRowProps = {
  label: string
  mine: Figure
  theirs: Figure
  theirsPrivate: boolean
  /** The figures are fractions. */
  percent?: boolean
}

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

function figureText(figure: Figure, isFraction: boolean): string {
  if (figure === undefined || figure === null) return '—'
  return isFraction ? `${(Number(figure) * 100).toFixed(1)}%` : String(figure)
}
