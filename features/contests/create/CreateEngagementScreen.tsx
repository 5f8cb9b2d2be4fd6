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

const LEAVING_UNFINISHED = {
  title: 'Leave this contest unfinished?',
  message: 'What you have entered for it will be gone.',
  confirmLabel: 'Leave',
  cancelLabel: 'Keep editing',
  destructive: true,
}

/** Opening goes on without the wizard, but not without the app. */
const LEAVING_EARLY = {
  title: 'Your contest is still opening',
  message: 'It goes on while you look around. We’ll tell you when it’s open.',
  confirmLabel: 'Leave',
  cancelLabel: 'Stay',
}

function Wizard() {
  const { ready, authenticated } = useApi()
  const contest = useHalfMade()
  const { current, furthest, tried, opened, isOpening, patch } = contest
  const form = useCreateForm(contest)
  const submit = useOpenContest(form, contest)
  const paddingBottom = useScrollBottomPadding()
  const unfinished = { ...LEAVING_UNFINISHED, onLeave: contest.forget }
  useAskToLeave(isBegun(form.fields) && !opened, isOpening ? LEAVING_EARLY : unfinished)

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
  if (opened) {
    const params = { engagement_key: opened.engagement_key }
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
              onJump={isOpening ? undefined : goTo}
            />
            {current === 'format' && <FormatStep form={form} onChosen={() => goTo('contests')} />}
            {current === 'contests' && <GamesStep form={form} />}
            {current === 'rules' && <RulesStep form={form} />}
            {current === 'review' && (
              <ReviewStep form={form} tasks={contest.tasks} error={contest.error} />
            )}
          </VStack>
        </WizardColumns>
      </KeyboardAvoider>
      <WizardFooter
        onBack={place > 0 && !isOpening ? () => goTo(steps[place - 1]?.id) : undefined}
        onContinue={goOn}
        isReady={problems.length === 0 && type !== undefined}
        position={`Step ${place + 1} of ${steps.length}`}
        problems={isReview || tried.includes(current) ? problems : []}
        action={
          current === 'review'
            ? {
                title: contest.attempt ? 'Retry' : 'Create & open',
                loading: isOpening,
                disabled: issues.length > 0,
                onPress: () => void submit(),
              }
            : undefined
        }
      />
    </>
  )
}
