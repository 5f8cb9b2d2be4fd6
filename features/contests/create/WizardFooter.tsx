/*
 * Renders the bar below the steps: the current problems, a way back, the position, and either a
 * continue chevron or a final button. It holds no state and leaves every decision about moving to
 * the callbacks. When `action` is given, `isReady` and `onContinue` have no effect, because the
 * chevron that takes them isn't rendered.
 */
import { useInnerPage } from '@quorvex/frame'
import { Announced } from '@quorvex/platform/Announced'
import { Button, HStack, Icon, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { Pressable, View } from 'react-native'
import { PageFooter } from '../frame/PageFooter'
import { WizardColumns } from './WizardColumns'

type WizardFooterProps = {
  /**
   * Is 0 on the first step, where a blank view takes the place of the back chevron.
   */
  stepsBehind: number
  onBack: () => void
  onContinue: () => void
  /** Whether this step has no problems left. */
  isReady: boolean
  /**
   * Text such as "Step 2 of 4". It is also the key of the continue chevron, so it has to differ
   * from step to step.
   */
  position: string
  /**
   * Each message is its own list key, so the same text must not occur twice.
   */
  problems: string[]
  /** Replaces the "Continue" button. */
  action?: { title: string; loading: boolean; disabled: boolean; onPress: () => void }
}

/**
 * Shared by the chevrons and the blank view, so the position text doesn't shift sideways when the
 * back chevron appears. Half of it is the corner radius, which makes the button round.
 */
const CHEVRON = 44

export function WizardFooter(props: WizardFooterProps) {
  const { stepsBehind, onBack, onContinue, isReady, position, problems, action } = props
  // Gets the same handler as the back chevron, so both ways of going back run the same code.
  useInnerPage(stepsBehind, onBack)
  return (
    <PageFooter>
      <WizardColumns>
        <VStack gap="sm" paddingY="sm">
          {problems.length > 0 && (
            <Announced urgent style={{ gap: spacing.xs }}>
              {problems.map(problem => (
                <HStack key={problem} gap="sm" align="flex-start">
                  <Icon name="circle-alert" size={16} color="negative" />
                  <Text variant="caption" style={{ flex: 1 }}>
                    {problem}
                  </Text>
                </HStack>
              ))}
            </Announced>
          )}
          <HStack gap="sm">
            {stepsBehind > 0 ? (
              <Chevron direction="left" isHighlighted onPress={onBack} />
            ) : (
              <View style={{ width: CHEVRON, height: CHEVRON }} />
            )}
            <Text
              variant="caption"
              color="textSecondary"
              align="center"
              numberOfLines={1}
              style={{ flex: 1 }}
            >
              {position}
            </Text>
            {action ? (
              <Button variant="save" testID="submit-create" {...action} />
            ) : (
              <Chevron
                // A new button for each step, so that a quick double press can't skip one.
                key={position}
                direction="right"
                isHighlighted={isReady}
                onPress={onContinue}
                testID="wizard-next"
              />
            )}
          </HStack>
        </VStack>
      </WizardColumns>
    </PageFooter>
  )
}

type ChevronProps = {
  direction: 'left' | 'right'
  isHighlighted: boolean
  onPress: () => void
  testID?: string
}

/**
 * `isHighlighted` changes the colours and nothing else. A muted chevron can still be pressed, and
 * has to be: pressing Continue on an unfinished step is what makes its problems appear.
 */
function Chevron({ direction, isHighlighted, onPress, testID }: ChevronProps) {
  const { colors } = useTheme().theme
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={direction === 'left' ? 'Back' : 'Continue'}
      onPress={onPress}
      style={{
        width: CHEVRON,
        height: CHEVRON,
        borderRadius: CHEVRON / 2,
        alignItems: 'center',
        justifyContent: 'center',
        borderWidth: 1,
        borderColor: isHighlighted ? colors.primary : colors.borderStrong,
        backgroundColor: isHighlighted ? colors.primary : colors.surfaceMuted,
      }}
    >
      <Icon name={`chevron-${direction}`} color={isHighlighted ? 'textInverse' : 'textTertiary'} />
    </Pressable>
  )
}
