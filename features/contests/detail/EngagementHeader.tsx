/*
 * Draws the top of a contest's page: picture or icon, badges, title, description, key figures and
 * the countdown to closing. The type of contest decides the icon, the colours and the wording of
 * the figures, while the record supplies the values. The player's own figure is a separate
 * component, so that it can also stand elsewhere on the page.
 */
import type { EngagementEntry, EngagementRecord } from '@quorvex/api'
import {
  competitionLabel,
  formatScore,
  money,
  statusLabel,
  statusTone,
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
import { contestKindOf, DEFAULT_FIGURES } from '../play/kinds'
import { ContestPicture } from './ContestPicture'

/**
 * Without `onRules` there is no "Rules" button, which suits contests that have no rules sheet.
 */
type EngagementHeaderProps = { engagement: EngagementRecord; onRules?: () => void }

export function EngagementHeader({ engagement, onRules }: EngagementHeaderProps) {
  const { theme } = useTheme()
  const { engagement_type, status, title, description, image, market_type } = engagement
  // Entries close at the scheduled time unless a closing time is given. The countdown below also
  // requires `scheduled_datetime` itself and the status "open".
  const { scheduled_datetime, close_datetime = scheduled_datetime } = engagement
  const { icon, category } = typeIdentity(engagement_type)
  const colors = theme.cat[category]
  // Exactly one of picture and icon tile appears. An image without a URL counts as no image, so
  // both conditions must test the same value.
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
      <Figures engagement={engagement} />
      {scheduled_datetime && status === 'open' && (
        <HStack gap="sm">
          <Text variant="caption" color="textSecondary">
            Entries close in
          </Text>
          <Countdown variant="num" to={close_datetime} expiredLabel="Open" />
        </HStack>
      )}
    </VStack>
  )
}

/**
 * Shows the player's own figure if the record contains an entry. A caller can leave it out by
 * removing `my_entry`.
 */
function Figures({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_type, market_type, capacity, my_entry: entry } = engagement
  // `cost` and `players` are labels, not amounts. Types without figures of their own use the
  // default wording.
  const { cost, players, showsCapacity } =
    contestKindOf(engagement_type)?.figures ?? DEFAULT_FIGURES
  // A missing cost counts as 0 and reads "Free". The limit appears as a hint, such as "of 20", if
  // the type shows it and it isn't 0.
  const entryCost = engagement.entry_cost ?? 0
  return (
    <StatRow>
      <StatTile label="Prize pool" value={money(engagement.prize_pool ?? 0, market_type)} />
      <StatTile label={cost} value={entryCost > 0 ? money(entryCost, market_type) : 'Free'} />
      <StatTile
        label={players}
        value={engagement.participant_count ?? 0}
        hint={showsCapacity && capacity ? `of ${capacity}` : undefined}
      />
      {entry && <OwnFigure entry={entry} />}
    </StatRow>
  )
}

/** The player's own score and place. */
export function OwnFigure({ entry }: { entry: EngagementEntry }) {
  // The place is left out until there is one. Missing winnings count as 0, which keeps the tile
  // neutral; anything above 0 turns it positive.
  const { score, score_label = 'Score', place, winnings = 0 } = entry
  return (
    <StatTile
      label={score_label}
      value={formatScore(score)}
      hint={place ? `#${place}` : undefined}
      tone={winnings > 0 ? 'positive' : 'neutral'}
    />
  )
}
