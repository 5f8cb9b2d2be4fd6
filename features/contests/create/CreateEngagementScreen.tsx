import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { useAskToLeave } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { EmptyState, KeyboardAvoider, Spinner, spacing, Text, VStack } from '@quorvex/ui'
import { Redirect, router } from 'expo-router'
import { useState } from 'react'
import { isBegun } from './form/fields'
import type { StepId } from './form/steps'
import { useCreateForm } from './form/useCreateForm'
import { LiveSummary } from './LiveSummary'
import { StepHeader } from './StepHeader'
import { FormatStep } from './steps/FormatStep'
import { GamesStep } from './steps/GamesStep'
import { ReviewStep } from './steps/ReviewStep'
import { RulesStep } from './steps/RulesStep'
import { useHalfMade } from './useHalfMade'
import { useOpenContest } from './useOpenContest'
import { WizardColumns } from './WizardColumns'
import { WizardFooter } from './WizardFooter'

/** Creates a contest in four steps. */
export function CreateEngagementScreen() {
  const { playerId } = useApi()
  const [organiser, setOrganiser] = useState(playerId)
  // Whoever signs in again finds what they typed. Somebody else begins anew.
  if (playerId !== undefined && playerId !== organiser) setOrganiser(playerId)
  return <Wizard key={organiser} />
}

function Wizard() {
  const { ready, authenticated } = useApi()
  const contest = useHalfMade()
  const { current, furthest, tried, patch } = contest
  const form = useCreateForm(contest)
  const opening = useOpenContest(form, contest)
  const paddingBottom = useScrollBottomPadding()
  useAskToLeave(isBegun(form.fields) && !opening.openKey, {
    title: 'Leave this contest unfinished?',
    message: 'What you have entered for it will be gone.',
    confirmLabel: 'Leave',
    cancelLabel: 'Keep editing',
    destructive: true,
    onLeave: contest.forget,
  })

  if (!ready) return <Spinner style={{ marginTop: spacing['2xl'] }} />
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
  if (opening.openKey) {
    const params = { engagement_key: opening.openKey }
    return <Redirect href={{ pathname: '/contests/[engagement_key]', params }} />
  }

  const { steps, type, issues, errorsForStep } = form
  const placeOf = (step: StepId) => steps.findIndex(({ id }) => id === step)
  const place = placeOf(current)
  const isReview = current === 'review'
  // There nothing goes on before all is mended.
  const problems = isReview ? issues.map(({ message }) => message) : errorsForStep(current)
  const goTo = (step: StepId | undefined) => {
    if (!step) return
    patch(() => ({
      current: step,
      furthest: placeOf(step) > placeOf(furthest) ? step : furthest,
    }))
  }
  const goOn = () => {
    patch(() => ({ tried: [...tried, current] }))
    if (problems.length === 0) goTo(steps[place + 1]?.id)
  }

  return (
    <>
      {/* Each step begins at its top. */}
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
              withIssues={new Set(issues.map(({ step }) => step))}
              onJump={goTo}
            />
            {current === 'format' && <FormatStep form={form} onChosen={() => goTo('contests')} />}
            {current === 'contests' && <GamesStep form={form} />}
            {current === 'rules' && <RulesStep form={form} />}
            {current === 'review' && (
              <ReviewStep form={form} tasks={opening.tasks} error={opening.error} />
            )}
          </VStack>
        </WizardColumns>
      </KeyboardAvoider>
      <WizardFooter
        onBack={place > 0 ? () => goTo(steps[place - 1]?.id) : undefined}
        onContinue={goOn}
        isReady={problems.length === 0 && type !== undefined}
        position={`Step ${place + 1} of ${steps.length}`}
        problems={isReview || tried.includes(current) ? problems : []}
        action={
          current === 'review'
            ? {
                title: opening.wasTried ? 'Retry' : 'Create & open',
                loading: opening.isRunning,
                disabled: issues.length > 0,
                onPress: () => void opening.submit(),
              }
            : undefined
        }
      />
    </>
  )
}
