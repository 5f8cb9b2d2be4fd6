/*
 * Draws the row of step segments and, below it, the title and hint of the current step. The parent
 * owns the position: a press on a segment only reports the step's id, and the new position comes
 * back through the props. Two indexes drive the row, the current step and the furthest one
 * reached, and together they decide what counts as done, what can be pressed and what is flagged.
 */
import { focusInto } from '@quorvex/platform/focusInto'
import { HStack, Icon, Text, useTheme, VStack } from '@quorvex/ui'
import { useLayoutEffect, useRef } from 'react'
import { Pressable, View } from 'react-native'
import type { StepId, WizardStep } from './form/steps'

type StepHeaderProps = {
  steps: WizardStep[]
  current: StepId
  furthest: StepId
  stepsWithIssues: Set<StepId>
  onJump: (step: StepId) => void
}

/** Shows the organiser's progress, and leads back to any step that they have reached. */
export function StepHeader({ steps, current, furthest, stepsWithIssues, onJump }: StepHeaderProps) {
  const indexOf = (step: StepId) => steps.findIndex(({ id }) => id === step)
  // An id that isn't in `steps` has index -1, which gives `undefined` here, and the title block is
  // left out.
  const step = steps[indexOf(current)]
  const title = useRef<View>(null)
  // False until a step beyond the first has been reached, so that opening the wizard doesn't move
  // the focus. Returning to the first step later does move it.
  const hasStarted = indexOf(furthest) > 0
  // Each step mounts a new header, which moves the focus to its title: the button that led here is
  // at the end of the page, or gone.
  useLayoutEffect(() => {
    if (hasStarted) focusInto(title.current)
  }, [hasStarted])
  // With the second step current and the fourth the furthest, segments 1 to 3 are done, 1 to 4 can
  // be pressed, and only the first can be flagged, since flags stop before the current step.
  return (
    <VStack gap="lg">
      <HStack gap="sm" align="flex-start">
        {steps.map(({ id, label }, index) => (
          <Segment
            key={id}
            id={id}
            label={label}
            stepNumber={index + 1}
            isCurrent={id === current}
            isDone={index < indexOf(furthest)}
            needsAttention={stepsWithIssues.has(id) && index < indexOf(current)}
            onPress={index <= indexOf(furthest) ? () => onJump(id) : undefined}
          />
        ))}
      </HStack>
      {step && (
        <VStack ref={title} tabIndex={-1} gap="none">
          <Text variant="h2" role="heading" aria-level={2}>
            {step.label}
          </Text>
          <Text variant="caption" color="textSecondary">
            {step.hint}
          </Text>
        </VStack>
      )}
    </VStack>
  )
}

type SegmentProps = {
  id: StepId
  label: string
  stepNumber: number
  isCurrent: boolean
  isDone: boolean
  needsAttention: boolean
  /**
   * Left out for a step that hasn't been reached, which disables the segment.
   */
  onPress?: () => void
}

function Segment(props: SegmentProps) {
  const { id, label, stepNumber, isCurrent, isDone, needsAttention, onPress } = props
  const { colors } = useTheme().theme
  // The order sets the priority: an issue outranks everything, and a finished step that is open
  // again looks current, not done.
  const bar = needsAttention
    ? colors.negative
    : isCurrent
      ? colors.primary
      : isDone
        ? colors.positive
        : colors.border
  // Puts into words what the bar shows by colour. Both parts can apply, as in "Step 1, Format,
  // done, needs attention".
  const status = `${isDone ? ', done' : ''}${needsAttention ? ', needs attention' : ''}`
  return (
    <Pressable
      role="button"
      testID={`step-${id}`}
      aria-label={`Step ${stepNumber}, ${label}${status}`}
      aria-disabled={!onPress}
      disabled={!onPress}
      onPress={onPress}
      hitSlop={8}
      style={{ flex: 1, minWidth: 0, gap: 6, paddingVertical: 6 }}
    >
      <View style={{ height: 4, borderRadius: 2, backgroundColor: bar }} />
      <HStack gap="xs">
        {needsAttention && <Icon name="circle-alert" size={12} color="negative" />}
        <Text
          variant="caption"
          numberOfLines={1}
          color={needsAttention ? 'negative' : isCurrent ? 'text' : 'textSecondary'}
          style={{ flexShrink: 1 }}
        >
          {label}
        </Text>
      </HStack>
    </Pressable>
  )
}
