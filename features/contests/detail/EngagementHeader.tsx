import type { EngagementRecord } from '@quorvex/api'
import {
  closingOf,
  competitionLabel,
  defaultJoinOptions,
  money,
  scoreText,
  statusLabel,
  statusTone,
  takesEntries,
  typeIdentity,
} from '@quorvex/exchange/engagements'
import {
  Badge,
  Button,
  Countdown,
  HStack,
  IconTile,
  StatRow,
  StatTile,
  Text,
  Title,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { OutcomeText } from '../OutcomeText'
import { outcomeOf } from '../outcome'
import { ENTRY_AND_PLAYERS, kindOf } from '../play/kinds'
import { ContestPicture } from './ContestPicture'

type EngagementHeaderProps = {
  engagement: EngagementRecord
  now: number
  onRules?: () => void
}

export function EngagementHeader({ engagement, now, onRules }: EngagementHeaderProps) {
  const { theme } = useTheme()
  const { engagement_type, status, title, description, image, market_type } = engagement
  const { icon, category } = typeIdentity(engagement_type)
  const colors = theme.cat[category]
  const closesAt = closingOf(engagement)
  return (
    <VStack gap="md">
      {image?.url && <ContestPicture url={image.url} />}
      <HStack gap="sm">
        {!image?.url && (
          <IconTile name={icon} size={44} color={colors.base} background={colors.tint} />
        )}
        <HStack gap="sm" flex={1} style={{ flexWrap: 'wrap' }}>
          <Badge label={competitionLabel(engagement)} tone={category} />
          <Badge label={statusLabel(status)} tone={statusTone(status)} />
          {market_type === 'FREE' && <Badge label="Free play" tone="info" />}
        </HStack>
        {onRules && <Button title="Rules" size="sm" variant="secondary" onPress={onRules} />}
      </HStack>
      <VStack gap="xs">
        <Title>{title}</Title>
        {description && <Text color="textSecondary">{description}</Text>}
      </VStack>
      <OutcomeText engagement={engagement} />
      <Figures engagement={engagement} />
      {closesAt && takesEntries(engagement, now) && (
        <HStack gap="sm">
          <Text variant="caption" color="textSecondary">
            Entries close in
          </Text>
          <Countdown variant="num" to={closesAt} />
        </HStack>
      )}
    </VStack>
  )
}

function Figures({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_type, market_type, capacity, my_entry: entry } = engagement
  const { cost, players, hasPlaces } = kindOf(engagement_type)?.figures ?? ENTRY_AND_PLAYERS
  const entryCost = Number(engagement.entry_cost) || 0
  const { escrow_amount: bidMoney } = defaultJoinOptions(engagement)
  return (
    <StatRow>
      <StatTile label="Prize pool" value={money(Number(engagement.prize_pool) || 0, market_type)} />
      <StatTile
        label={cost}
        value={entryCost > 0 ? money(entryCost, market_type) : 'Free'}
        hint={bidMoney && !entry ? `+ ${money(bidMoney, market_type)} for bids` : undefined}
      />
      <StatTile
        label={players}
        value={engagement.participant_count ?? 0}
        hint={hasPlaces && capacity ? `of ${capacity}` : undefined}
      />
      {entry && (
        <StatTile
          label={entry.score_label ?? 'Score'}
          value={scoreText(entry.score)}
          hint={entry.place ? `#${entry.place}` : undefined}
          tone={outcomeOf(engagement)?.isWon ? 'positive' : 'neutral'}
        />
      )}
    </StatRow>
  )
}
