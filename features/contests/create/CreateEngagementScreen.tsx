/*
 * Runs the contest wizard: it keeps the organiser's position, while two hooks hold the form and
 * its submission. The steps share one form object, whose issues decide which steps are flagged,
 * whether the footer lets the organiser go on and whether the last button can submit. Submitting
 * yields a key and an open flag, and once both are set the wizard gives way to a redirect. Nothing
 * is rendered until the session is ready.
 */
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { useApi } from '@quorvex/frame/session'
import {
  EmptyState,
  Fieldset,
  KeyboardAvoider,
  spacing,
  Text,
  useNativeOverlayCount,
  VStack,
} from '@quorvex/ui'
import { Redirect, router } from 'expo-router'
import { useState } from 'react'
import type { StepId } from './form/steps'
import { useCreateForm } from './form/useCreateForm'
import { LiveSummary } from './LiveSummary'
import { StepHeader } from './StepHeader'
import { FormatStep } from './steps/FormatStep'
import { GamesStep } from './steps/GamesStep'
import { ReviewStep } from './steps/ReviewStep'
import { RulesStep } from './steps/RulesStep'
import { useCreateContest } from './useCreateContest'
import { WizardColumns } from './WizardColumns'
import { WizardFooter } from './WizardFooter'

/** Creates a contest in four steps. The key clears the form when another player signs in. */
export function CreateEngagementScreen() {
  const { ready, playerId } = useApi()
  return ready && <Wizard key={playerId} />
}

function Wizard() {
  const { authenticated } = useApi()
  const form = useCreateForm()
  const { submit, tasks, error, createdKey, isOpening, isOpen } = useCreateContest(form)
  const isCovered = useNativeOverlayCount() > 0
  const [current, setCurrent] = useState<StepId>('format')
  // Moves forward only: after the fourth step, a jump back to the first leaves it at the fourth,
  // so the steps between stay reachable.
  const [furthest, setFurthest] = useState<StepId>('format')
  // Steps on which Continue was pressed. The footer lists problems for these alone, so a step that
  // has just been opened doesn't greet the organiser with complaints.
  const [attemptedSteps, setAttemptedSteps] = useState<StepId[]>([])
  const paddingBottom = useScrollBottomPadding()

  // This return has to stay below the hooks, because React needs the same hooks in the same order
  // on every render.
  if (!authenticated) {
    return (
      <EmptyState
        icon="lock"
        title="Sign in to create a contest"
        actionLabel="Sign in"
        onAction={() => router.push('/(auth)/phone')}
      />
    )
  }
  // Open the new contest's page. If the player is on another page or in a sheet by
  // now, this waits until they return.
  if (isOpen && createdKey && !isCovered) {
    // `Redirect` replaces this route instead of pushing a new one, so going back from the contest
    // doesn't lead to the finished wizard.
    const params = { engagement_key: createdKey }
    return <Redirect href={{ pathname: '/contests/[engagement_key]', params }} />
  }

  const { steps, type, issues, errorsForStep } = form
  const indexOf = (step: StepId) => steps.findIndex(({ id }) => id === step)
  const currentIndex = indexOf(current)
  // Covers the step on show, whereas `issues` covers the whole form and is what blocks the final
  // button.
  const problems = errorsForStep(current)
  // Indexing `steps` past either end gives `undefined`, which leaves the wizard where it is.
  const goTo = (step: StepId | undefined) => {
    if (!step) return
    setCurrent(step)
    if (indexOf(step) > indexOf(furthest)) setFurthest(step)
  }
  const continueToNext = () => {
    // Recorded even if the step passes, so a problem that turns up there later is listed at once.
    // Duplicates don't matter, because the list is only searched with `includes`.
    setAttemptedSteps([...attemptedSteps, current])
    if (problems.length === 0) goTo(steps[currentIndex + 1]?.id)
  }

  return (
    <>
      {/* The key scrolls each new step to its top. */}
      <KeyboardAvoider key={current} justify="flex-start" contentStyle={{ paddingBottom }}>
        <WizardColumns aside={<LiveSummary form={form} />}>
          <VStack gap="lg" style={{ paddingTop: spacing.lg }}>
            <Text variant="h2" role="heading" aria-level={1}>
              Create a contest
            </Text>
            <StepHeader
              steps={steps}
              current={current}
              furthest={furthest}
              stepsWithIssues={new Set(issues.map(({ step }) => step))}
              onJump={goTo}
            />
            {current === 'review' ? (
              <ReviewStep form={form} tasks={tasks} error={error} />
            ) : (
              <Fieldset isSending={isOpening}>
                {current === 'format' && (
                  <FormatStep form={form} onChosen={() => goTo('contests')} />
                )}
                {current === 'contests' && <GamesStep form={form} />}
                {current === 'rules' && <RulesStep form={form} />}
              </Fieldset>
            )}
          </VStack>
        </WizardColumns>
      </KeyboardAvoider>
      <WizardFooter
        stepsBehind={currentIndex}
        onBack={() => goTo(steps[currentIndex - 1]?.id)}
        onContinue={continueToNext}
        isReady={problems.length === 0 && type !== undefined}
        position={`Step ${currentIndex + 1} of ${steps.length}`}
        problems={attemptedSteps.includes(current) ? problems : []}
        action={
          current === 'review'
            ? {
                // Wait for the picture, because the contest would open without it.
                title: form.upload.isUploading
                  ? 'Uploading image…'
                  : createdKey
                    ? 'Retry'
                    : 'Create & open',
                loading: isOpening,
                disabled: issues.length > 0 || form.upload.isUploading,
                // The promise isn't awaited here; the outcome comes back through `error`,
                // `createdKey` and `isOpening`.
                onPress: () => void submit(),
              }
            : undefined
        }
      />
    </>
  )
}
