/*
 * Offers notifications in words that suit the moment, as long as the system permission is
 * undecided and the player hasn't declined earlier. Declining stores either the time, for a
 * snooze, or a permanent refusal. Both keys are shared by the moments, so declining at one of them
 * silences the others too. Turning on waits for the permission request to finish before the card
 * closes and onDone is called.
 */
import { usePushPermission } from '@quorvex/frame/push'
import { storeText, useStoredText } from '@quorvex/platform/storedText'
import { Button, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'

const MOMENTS = {
  'resting-order': {
    title: 'Know the moment it fills',
    body: 'We will tell you when an order fills, expires or settles — without you having to open the app.',
  },
  'contest-joined': {
    title: 'Get the result as it lands',
    body: 'We will tell you where you finished the moment the contest settles.',
  },
  challenge: {
    title: 'Know when they answer',
    body: 'Turn on notifications and we will tell you as soon as they accept or decline.',
  },
} as const

const SNOOZED_KEY = 'qv.notifications.primer.snoozed'
const NEVER_KEY = 'qv.notifications.primer.never'
/**
 * Two weeks in milliseconds: 14 × 24 × 3,600,000 = 1,209,600,000.
 */
const SNOOZE_MS = 14 * 24 * 3_600_000

type PushPrimerProps = {
  moment: keyof typeof MOMENTS
  onDone?: () => void
  style?: StyleProp<ViewStyle>
}

/** Offers notifications at a moment when they would help, before the system shows its own permission prompt. */
export function PushPrimer({ moment, onDone, style }: PushPrimerProps) {
  const { permission, ask } = usePushPermission()
  const [isClosed, setIsClosed] = useState(false)
  const snoozedAt = useStoredText(SNOOZED_KEY)
  const never = useStoredText(NEVER_KEY)
  if (isClosed || permission !== 'undetermined') return null
  // For both texts null means that nothing is stored and undefined keeps the card hidden, so it
  // doesn't flash up before the earlier answer is known.
  if (snoozedAt === undefined || never !== null || isSnoozing(snoozedAt)) return null

  const close = () => {
    // The permission may still be undetermined after the request, so the card needs its own flag
    // to stay closed.
    setIsClosed(true)
    onDone?.()
  }
  const turnOn = async () => {
    await ask()
    close()
  }
  const decline = (key: string, value: string) => {
    storeText(key, value)
    close()
  }
  const { title, body } = MOMENTS[moment]
  return (
    <Card gap="md" style={style}>
      <HStack gap="md" align="flex-start">
        <Icon name="bell" size={20} color="primary" />
        <VStack flex={1} gap="xs">
          <Text variant="bodyMedium">{title}</Text>
          <Text variant="caption" color="textSecondary">
            {body}
          </Text>
        </VStack>
      </HStack>
      <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
        <Button size="sm" variant="save" title="Turn on" onPress={() => void turnOn()} />
        <Button
          size="sm"
          variant="secondary"
          title="Not now"
          onPress={() => decline(SNOOZED_KEY, String(Date.now()))}
        />
        <Button
          size="sm"
          variant="ghost"
          title="Don't ask again"
          onPress={() => decline(NEVER_KEY, '1')}
        />
      </HStack>
    </Card>
  )
}

/**
 * Nothing stored, or text that isn't a number, counts as time 0. Two weeks after that is long
 * past, so the card isn't snoozed.
 */
const isSnoozing = (since: string | null) => Date.now() < (Number(since) || 0) + SNOOZE_MS
