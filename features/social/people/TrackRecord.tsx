/*
 * Shows how a player's settled positions turned out. TrackRecord goes through the cases in a fixed
 * order: no profile yet, a private record, nothing settled, and last the figures. The figures are
 * fractions that the helpers in texts.ts format, with a dash for a missing one. Note is the shared
 * layout for the two cases that explain why there are no figures.
 */
import type { SocialProfile } from '@quorvex/api'
import { Badge, Card, Divider, Icon, KeyValueRow, Skeleton, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { percentText, returnText } from './texts'

/** The results of a player's settled positions, if they are public. */
export function TrackRecord({ profile }: { profile: SocialProfile | undefined }) {
  if (!profile) {
    return (
      <Card gap="md">
        <Skeleton.Box height={18} />
        <Skeleton.Box height={18} />
      </Card>
    )
  }
  const { record_private, settled_positions, win_rate, roi, calibration } = profile
  // Comes before the count is read, so a private record is described as private and not as having
  // no settled positions.
  if (record_private) {
    return (
      <Note
        icon={<Icon name="lock" color="textSecondary" />}
        title="This player keeps their record private"
        reason="You can still follow them and see what they post."
      />
    )
  }
  // A missing count is treated as 0. This is also the case for the empty profile of a player whom
  // the service doesn't know.
  const settled = settled_positions ?? 0
  if (settled === 0) {
    return (
      <Note
        icon={<Icon name="info" color="textSecondary" />}
        title="No settled positions yet"
        reason="A record appears once trades have settled. Nothing here is self-reported — every figure is computed from positions the exchange settled."
      />
    )
  }
  // With a win_rate of 0.625 and a roi of -0.08, the rows read "62.5%" and "-8.0%", the latter in
  // the negative colour. A return of zero takes the positive colour, in line with its text
  // "+0.0%".
  return (
    <Card title="Track record" headerRight={<Badge tone="info" label="Computed" />}>
      <KeyValueRow label="Settled positions" value={settled} />
      <KeyValueRow label="Win rate" value={percentText(win_rate)} />
      <KeyValueRow
        label="Return"
        value={
          <Text variant="num" color={(roi ?? 0) < 0 ? 'negative' : 'positive'}>
            {returnText(roi)}
          </Text>
        }
      />
      <Divider />
      <KeyValueRow label="Calibration" value={percentText(calibration)} />
      <Text variant="caption" color="textSecondary">
        Calibration compares what they paid against what actually happened. Someone who buys at 90¢
        and wins 88% of the time is paying more than the outcome is worth — a high win rate on its
        own does not mean a good trader.
      </Text>
    </Card>
  )
}

type NoteProps = { icon: ReactNode; title: string; reason: string }

function Note({ icon, title, reason }: NoteProps) {
  return (
    <Card tone="sunken">
      <VStack gap="sm">
        {icon}
        <Text variant="bodyMedium">{title}</Text>
        <Text variant="caption" color="textSecondary">
          {reason}
        </Text>
      </VStack>
    </Card>
  )
}
