/*
 * Opens the profile wizard once the session is ready and the player's data has loaded, and sends
 * visitors who aren't signed in to the markets. The inner component holds the wizard's state:
 * useWizard determines the step, STEPS maps it to a component, and that component gets the wizard
 * object, through which it reads the draft, saves and moves on. A player with nothing to do goes
 * straight back to the app.
 */
import type { CurrentPlayer } from '@quorvex/api'
import { FormPage, useReturnToApp } from '@quorvex/features/signIn'
import { RedirectTo, replaceFinishedPage, useInnerPage } from '@quorvex/frame'
import { useMe } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { EmptyState, Spinner } from '@quorvex/ui'
import { useFocusEffect, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { View } from 'react-native'
import { DiscoveryStep } from './DiscoveryStep'
import { DobStep } from './DobStep'
import { EmailStep } from './EmailStep'
import { NameStep } from './NameStep'
import { PasswordStep } from './PasswordStep'
import type { StepProps } from './StepPage'
import { hasNothingToDo, type Step } from './steps'
import { UsernameStep } from './UsernameStep'
import { useWizard } from './useWizard'
import { WelcomeStep } from './WelcomeStep'
import { WizardHeader } from './WizardHeader'

const STEPS: Record<Step, (props: StepProps) => React.ReactNode> = {
  name: NameStep,
  dob: DobStep,
  email: EmailStep,
  username: UsernameStep,
  password: PasswordStep,
  discovery: DiscoveryStep,
  welcome: WelcomeStep,
}

/** The profile wizard: asks for what identity verification needs, and for a few optional details. */
export function Onboarding() {
  const { edit } = useLocalSearchParams<{ edit?: string }>()
  const { ready, authenticated } = useApi()
  const me = useMe()

  if (!ready) return null
  if (!authenticated) return <RedirectTo href="/(tabs)/markets" />
  // Data is checked before errors, so that a failed refetch doesn't close the wizard and lose what
  // was typed.
  if (me.data) return <Wizard player={me.data} isEditing={edit === '1'} />
  return (
    <View style={{ flex: 1, justifyContent: 'center' }}>
      {me.isLoadingError ? (
        <EmptyState title="Couldn't load your profile" onRetry={me.refetch} />
      ) : (
        <Spinner />
      )}
    </View>
  )
}

function Wizard({ player, isEditing }: { player: CurrentPlayer; isEditing: boolean }) {
  const returnToApp = useReturnToApp()
  // Checked only when the wizard opens: completing the profile here must not skip the last steps.
  const [isAlreadyComplete] = useState(() => hasNothingToDo(player, isEditing))
  const wizard = useWizard(
    player,
    isEditing,
    isEditing ? () => replaceFinishedPage('/account') : returnToApp,
  )
  useFocusEffect(() => {
    if (isAlreadyComplete) returnToApp()
  })
  // While the page is closing by itself, it handles no presses of "Back". On the welcome step
  // "Back" finishes the wizard instead of reopening the step before.
  useInnerPage(
    isAlreadyComplete ? 0 : wizard.backSteps,
    wizard.step === 'welcome' ? wizard.finish : wizard.back,
  )
  // Returns only after the hooks, which React needs in the same order on each render.
  if (isAlreadyComplete) return null

  const CurrentStep = STEPS[wizard.step]
  return (
    <FormPage>
      {wizard.step !== 'welcome' && <WizardHeader wizard={wizard} />}
      <CurrentStep wizard={wizard} />
    </FormPage>
  )
}
