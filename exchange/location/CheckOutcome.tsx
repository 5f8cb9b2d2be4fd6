/*
 * Shows the result of a location check in one of three forms: allowed, blocked or unavailable.
 * Each form turns the same `LocationState` into texts and buttons and passes them to a shared
 * layout, which knows nothing about locations. The forms don't verify that they fit the state they
 * receive, so the caller has to pick the right one. A new check or closing is likewise left to the
 * caller's callbacks.
 */
import { formatTimeSince } from '@quorvex/frame/dates'
import { ResultMark } from '@quorvex/frame/progress'
import { Button, type ColorRole, HStack, Icon, type IconName, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { locationHelp, settingsOpenerFor } from './help'
import type { LocationState } from './useLocationStore'

type OutcomeProps = { location: LocationState; onCheck: () => void; onClose: () => void }

/**
 * Without a `stateName` the headline says "here" instead of naming the state. The age of the check
 * is worked out during rendering, and no timer here keeps it current.
 */
export function CheckAllowed({ location, onCheck, onClose }: OutcomeProps) {
  const { stateName, checkedAt } = location
  return (
    <Outcome
      icon="check"
      color="positive"
      headline={`Real-money trading is available ${stateName ? `in ${stateName}` : 'here'}.`}
      detail={`Checked ${formatTimeSince(checkedAt, Date.now())}. We’ll re-check automatically now and then.`}
    >
      <MainButton title="Back to your order" testID="location-allowed-done" onPress={onClose} />
      <Button
        title="Check again"
        variant="ghost"
        fullWidth
        testID="location-recheck"
        onPress={onCheck}
      />
    </Outcome>
  )
}

/**
 * The stored `reason` becomes the headline word for word, so it must be text that a player can
 * read. Checking again is the main action here, because the result may change once the player has
 * moved.
 */
export function CheckBlocked({ location, onCheck, onClose }: OutcomeProps) {
  const { reason = '', checkedAt } = location
  return (
    <Outcome
      icon="circle-alert"
      color="negative"
      headline={reason}
      detail="You can still browse markets and follow prices."
      note={`Checked ${formatTimeSince(checkedAt, Date.now())}. Moved since then?`}
    >
      <MainButton title="Check again" testID="location-recheck-blocked" onPress={onCheck} />
      <Button title="Got it" variant="ghost" fullWidth onPress={onClose} />
    </Outcome>
  )
}

/**
 * The component sees just the current state and can't compare attempts itself, so the caller must
 * supply the result of that comparison.
 */
type UnavailableProps = OutcomeProps & {
  /** Whether the last attempt failed with the same problem as the one before. */
  isUnchanged: boolean
}

/**
 * `location.problem` selects both the help texts and the way to the settings. A specific `reason`
 * replaces the general summary, and because of `||` an empty one does not.
 */
export function CheckUnavailable({ location, isUnchanged, onCheck, onClose }: UnavailableProps) {
  const { title, summary, steps, retryLabel } = locationHelp(location.problem)
  // May be missing. With an opener, "Open settings" is the main button and the retry steps back to
  // `secondary`; without one, the retry takes the `save` look.
  const openSettings = settingsOpenerFor(location.problem)
  return (
    <Outcome
      icon="compass"
      color="warning"
      headline={title}
      detail={location.reason || summary}
      steps={steps}
    >
      {isUnchanged && (
        <HStack gap="sm" align="flex-start">
          <Icon name="triangle-alert" size={16} color="warning" />
          <Text variant="caption" color="warning" style={{ flex: 1 }}>
            We checked again and it’s still off. Work through the steps above, then check again.
          </Text>
        </HStack>
      )}
      {openSettings && <MainButton title="Open settings" onPress={() => void openSettings()} />}
      <MainButton
        title={retryLabel}
        variant={openSettings ? 'secondary' : 'save'}
        testID="location-retry"
        onPress={onCheck}
      />
      <Button title="Not now" variant="ghost" fullWidth onPress={onClose} />
    </Outcome>
  )
}

type MainButtonProps = {
  title: string
  variant?: 'save' | 'secondary'
  testID?: string
  onPress: () => void
}

/**
 * `size` and `fullWidth` come after the spread, so they are the same for all main buttons.
 */
function MainButton({ variant = 'save', ...button }: MainButtonProps) {
  return <Button {...button} variant={variant} size="lg" fullWidth />
}

/**
 * `detail` is required and appears in normal size under the headline; `note` is an optional
 * smaller line below it. The buttons come in as `children` and are placed last, after the steps.
 */
type LayoutProps = {
  icon: IconName
  color: ColorRole
  headline: string
  detail: string
  note?: string
  /** What the player can do, step by step. */
  steps?: string[]
  children: ReactNode
}

/**
 * Without `steps`, the empty default renders no list. The text of a step is its React key, so the
 * steps of one problem must differ from each other.
 */
function Outcome({ icon, color, headline, detail, note, steps = [], children }: LayoutProps) {
  return (
    <VStack gap="lg">
      <VStack align="center" gap="lg">
        <ResultMark icon={icon} color={color} />
        <VStack gap="xs">
          <Text variant="h3" align="center">
            {headline}
          </Text>
          <Text color="textSecondary" align="center">
            {detail}
          </Text>
          {note && (
            <Text variant="caption" color="textSecondary" align="center">
              {note}
            </Text>
          )}
        </VStack>
      </VStack>
      {steps.map((step, index) => (
        <HStack key={step} align="flex-start">
          <StepNumber number={index + 1} />
          <Text style={{ flex: 1 }}>{step}</Text>
        </HStack>
      ))}
      <VStack gap="sm">{children}</VStack>
    </VStack>
  )
}

/**
 * The equal width and height make the pill radius a circle. Numbers start at 1, since the caller
 * adds 1 to the index.
 */
function StepNumber({ number }: { number: number }) {
  return (
    <VStack
      align="center"
      justify="center"
      radius="pill"
      background="surfaceMuted"
      style={{ width: 22, height: 22 }}
    >
      <Text variant="caption" color="textSecondary">
        {number}
      </Text>
    </VStack>
  )
}
