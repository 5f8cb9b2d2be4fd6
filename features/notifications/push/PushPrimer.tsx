import { usePushPermission } from '@quorvex/frame/push'
import { storage } from '@quorvex/platform/storage'
import { Button, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { create } from 'zustand'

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
const SNOOZE_MS = 14 * 24 * 3_600_000

/** How often the player has answered: what one card was told, the others on the screen know too. */
const useAnswers = create(() => 0)

type PushPrimerProps = {
  moment: keyof typeof MOMENTS
  onDone?: () => void
  style?: StyleProp<ViewStyle>
}

/** Asks for notifications in our own words, at the moment they would help. */
export function PushPrimer({ moment, onDone, style }: PushPrimerProps) {
  const { permission, ask } = usePushPermission()
  const [mayAsk, setMayAsk] = useState(false)
  const [isClosed, setIsClosed] = useState(false)
  const answers = useAnswers()
  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer may change it
  useEffect(() => {
    void mayAskNow().then(setMayAsk)
  }, [answers])
  if (isClosed || !mayAsk || permission !== 'undetermined') return null

  const close = () => {
    setIsClosed(true)
    useAnswers.setState(count => count + 1, true)
    onDone?.()
  }
  const turnOn = async () => {
    await ask()
    close()
  }
  const decline = async (key: string, value: string) => {
    // Where nothing can be kept, the question simply comes again.
    await storage.set(key, value).catch(() => undefined)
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
          onPress={() => void decline(SNOOZED_KEY, String(Date.now()))}
        />
        <Button
          size="sm"
          variant="ghost"
          title="Don't ask again"
          onPress={() => void decline(NEVER_KEY, '1')}
        />
      </HStack>
    </Card>
  )
}

async function mayAskNow(): Promise<boolean> {
  try {
    const [snoozedAt, never] = await Promise.all([storage.get(SNOOZED_KEY), storage.get(NEVER_KEY)])
    return never !== '1' && Date.now() >= (Number(snoozedAt) || 0) + SNOOZE_MS
  } catch {
    return true
  }
}
