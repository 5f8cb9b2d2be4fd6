/*
 * Draws a contest as a card with a link on top and a row of figures below, next to an optional
 * button. Icon, colours and labels are derived from the contest's type and status by shared
 * helpers, so the card itself holds few rules. What it decides alone is whether the player counts
 * as joined, and which figures are worth showing.
 */
import type { EngagementRecord } from '@quorvex/api'
import {
  competitionLabel,
  engagementSubtitle,
  formatScore,
  primaryActionLabel,
  statusLabel,
  statusTone,
  typeIdentity,
} from '@quorvex/exchange/engagements'
import { currencyOf } from '@quorvex/exchange/money'
import {
  Badge,
  Button,
  Card,
  Chip,
  Countdown,
  HStack,
  IconTile,
  LabelledValue,
  MoneyText,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable } from 'react-native'
import { contestPage } from '../contestLinks'

type EngagementCardProps = {
  engagement: EngagementRecord
  /** Adds a button to the card. */
  onAction?: (engagement: EngagementRecord) => void
  /**
   * Shows the button as loading. It has no effect without onAction, since there is no button then.
   */
  actionLoading?: boolean
}

export function EngagementCard(props: EngagementCardProps) {
  const { engagement, onAction, actionLoading } = props
  const { engagement_key, engagement_type, title, status, market_type, my_entry } = engagement
  const { theme } = useTheme()
  const { icon, category } = typeIdentity(engagement_type)
  // The contest's type picks a category, and the category picks the theme's colours for the accent
  // and the icon tile.
  const { base, tint } = theme.cat[category]
  const subtitle = engagementSubtitle(engagement)
  // Only an active entry counts. An entry with any other status shows no "Joined" badge, and the
  // button keeps its primary look.
  const isIn = my_entry?.status === 'active'
  // The link wraps the upper part only. The action button lies outside it, so that one pressable
  // isn't nested in another and each has its own press.
  return (
    <Card tone="accent" accentColor={base} gap="md" style={{ flexGrow: 1 }}>
      <Link push asChild href={contestPage(engagement)}>
        <Pressable
          aria-label={`${title}. ${subtitle}`}
          testID={`engagement-card-${engagement_key}`}
          style={{ gap: theme.spacing.md, flexGrow: 1 }}
        >
          <HStack gap="md" align="flex-start">
            <IconTile name={icon} color={base} background={tint} />
            <VStack gap="xs" flex={1}>
              <Text variant="h3" numberOfLines={2}>
                {title}
              </Text>
              <Text variant="caption" color="textSecondary" numberOfLines={2}>
                {subtitle}
              </Text>
            </VStack>
            {isIn && <Badge label="Joined" tone="primary" filled />}
          </HStack>
          <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
            <Chip label={competitionLabel(engagement)} category={category} size="sm" />
            <Badge label={statusLabel(status)} tone={statusTone(status)} />
            {market_type === 'FREE' && <Badge label="Free play" tone="info" />}
          </HStack>
        </Pressable>
      </Link>
      <HStack gap="md" align="flex-end" style={{ flexWrap: 'wrap' }}>
        <Figures engagement={engagement} />
        {onAction && (
          <Button
            title={primaryActionLabel(engagement)}
            size="sm"
            variant={isIn ? 'secondary' : 'primary'}
            loading={actionLoading}
            onPress={() => onAction(engagement)}
            style={{ marginLeft: 'auto' }}
            testID={`engagement-action-${engagement_key}`}
          />
        )}
      </HStack>
    </Card>
  )
}

/**
 * Each figure appears only if there is something to show, so a contest without a prize, a time or
 * an active entry leaves this row empty.
 */
function Figures({ engagement }: { engagement: EngagementRecord }) {
  const { prize_pool, market_type, status, scheduled_datetime } = engagement
  // The same rule as for the "Joined" badge, so a score never appears on a card that doesn't say
  // the player is in.
  const entry = engagement.my_entry?.status === 'active' ? engagement.my_entry : undefined
  // A missing pool counts as 0 and is hidden. The comparison below yields a boolean, which matters
  // because React Native can't render a bare 0 outside a Text.
  const prizePool = prize_pool ?? 0
  // The closing time wins, and the scheduled time stands in when it is null or undefined. With
  // neither there is no countdown. Once the time has passed, the label follows the status: "Open"
  // while the contest is still open, otherwise "Locked".
  const closesAt = engagement.close_datetime ?? scheduled_datetime
  // A place is added to the score only when there is one: place 3 appends " · #3", and a missing
  // place appends nothing.
  return (
    <HStack gap="lg" style={{ flexShrink: 1, flexWrap: 'wrap' }}>
      {prizePool > 0 && (
        <LabelledValue label="Prize pool">
          <MoneyText amount={prizePool} currency={currencyOf(market_type)} />
        </LabelledValue>
      )}
      {closesAt && (
        <LabelledValue label="Closes in">
          <Countdown
            variant="num"
            to={closesAt}
            expiredLabel={status === 'open' ? 'Open' : 'Locked'}
          />
        </LabelledValue>
      )}
      {entry && (
        <LabelledValue label={entry.score_label ?? 'Score'}>
          <Text variant="num">{`${formatScore(entry.score)}${entry.place ? ` · #${entry.place}` : ''}`}</Text>
        </LabelledValue>
      )}
    </HStack>
  )
}
