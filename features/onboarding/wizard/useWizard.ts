import type { CurrentPlayer } from '@quorvex/api'
import type { DISCOVERY_OPTIONS } from '@quorvex/frame/profileRules'
import { useState } from 'react'
import { firstStep, type Step, wizardSteps } from './steps'
import { useSaveProfile } from './useSaveProfile'

/** What the player has typed in all steps. It's kept until the wizard closes. */
type Draft = {
  firstName: string
  lastName: string
  dob: string
  email: string
  /** A confirmation code was sent to the address. */
  isEmailSent: boolean
  emailCode: string
  /** The address that was confirmed in this wizard. The player's profile may not show it yet. */
  confirmedEmail?: string
  username: string
  password: string
  discovery?: (typeof DISCOVERY_OPTIONS)[number]
  referralCode: string
}

export type Wizard = {
  player: CurrentPlayer
  step: Step
  /** For "Step 2 of 6". The welcome step doesn't count. */
  progress: { current: number; total: number }
  /**
   * How many presses of "Back" the wizard handles itself. This includes the last one, which closes the
   * wizard, because the router would open the sign-in forms instead.
   */
  backSteps: number
  isFirst: boolean
  draft: Draft
  edit: (fields: Partial<Draft>) => void
  profile: ReturnType<typeof useSaveProfile>
  next: () => void
  back: () => void
  finish: () => void
}

export function useWizard(player: CurrentPlayer, isEditing: boolean, finish: () => void): Wizard {
  // Determined once: otherwise the password step would disappear as soon as the password is set.
  const [steps] = useState(() => wizardSteps(player, isEditing))
  const [index, setIndex] = useState(() => steps.indexOf(firstStep(player, isEditing)))
  const [draft, setDraft] = useState(() => initialDraft(player))
  const step = steps[index] ?? 'name'
  const profile = useSaveProfile()

  const edit = (fields: Partial<Draft>) => setDraft(before => ({ ...before, ...fields }))
  const stepCount = steps.filter(other => other !== 'welcome').length

  const next = () => {
    if (index === steps.length - 1) finish()
    else setIndex(index + 1)
  }
  const isAtEmailCode = step === 'email' && draft.isEmailSent
  const back = () => {
    if (isAtEmailCode) edit({ isEmailSent: false })
    else if (index === 0) finish()
    else setIndex(index - 1)
  }

  return {
    player,
    step,
    progress: { current: Math.min(index + 1, stepCount), total: stepCount },
    backSteps: index + (isAtEmailCode ? 2 : 1),
    isFirst: index === 0,
    draft,
    edit,
    profile,
    next,
    back,
    finish,
  }
}

/** The date of birth isn't filled in: players who type it again notice a mistake. */
function initialDraft({ first_name, last_name, email, verified, username }: CurrentPlayer): Draft {
  return {
    firstName: first_name ?? '',
    lastName: last_name ?? '',
    dob: '',
    email: email ?? '',
    isEmailSent: Boolean(email) && !verified,
    emailCode: '',
    username: username ?? '',
    password: '',
    referralCode: '',
  }
}
