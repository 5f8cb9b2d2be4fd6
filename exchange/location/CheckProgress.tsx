/*
 * Shows how far a running location check has got. The store's progress value picks one entry from
 * a fixed, ordered list, and that entry's position drives both the text and the dots, so the list
 * order has to match the order in which the check moves through its steps.
 */
import { StageDots, WaitingMark } from '@quorvex/frame/progress'
import { Announced } from '@quorvex/platform/Announced'
import { spacing, Text, VStack } from '@quorvex/ui'
import type { LocationState } from './useLocationStore'

const TAKES_A_MOMENT = 'This usually takes a couple of seconds.'

const STAGES = [
  {
    name: 'permission',
    label: 'Waiting for you to allow location access…',
    caption: 'Choose Allow in the system prompt to continue.',
  },
  { name: 'position', label: 'Getting your location…', caption: TAKES_A_MOMENT },
  { name: 'verdict', label: 'Confirming your state…', caption: TAKES_A_MOMENT },
] as const

export function CheckProgress({ progress }: Pick<LocationState, 'progress'>) {
  // Without a matching progress value this is -1: the first stage's text is shown and no dot is
  // filled. For 'verdict' it is 2, which fills all three dots.
  const step = STAGES.findIndex(({ name }) => name === progress)
  const stage = STAGES[step] ?? STAGES[0]
  return (
    <VStack gap="lg" align="center" paddingY="xl">
      <WaitingMark icon="compass" />
      <Announced style={{ gap: spacing.xs }}>
        <Text variant="h3" align="center">
          {stage.label}
        </Text>
        <Text color="textSecondary" align="center">
          {stage.caption}
        </Text>
      </Announced>
      <StageDots count={STAGES.length} current={step} filled={step + 1} />
    </VStack>
  )
}
