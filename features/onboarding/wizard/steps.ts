import type { CurrentPlayer } from '@quorvex/api'
import { isOnboardingComplete, profileCompletion } from '@quorvex/frame/profileRules'

export type Step = 'name' | 'dob' | 'email' | 'username' | 'password' | 'discovery' | 'welcome'

/** An edited profile belongs to someone who has been welcomed already. */
export function wizardSteps({ no_password }: CurrentPlayer, isEditing: boolean): Step[] {
  const steps: Step[] = ['name', 'dob', 'email', 'username']
  if (no_password) steps.push('password')
  steps.push('discovery')
  return isEditing ? steps : [...steps, 'welcome']
}

/** What is missing comes first; nothing missing leaves the password. */
export function firstStep(player: CurrentPlayer, isEditing: boolean): Step {
  if (isEditing) return 'name'
  const has = profileCompletion(player)
  const required = ['name', 'dob', 'email'] as const
  return required.find(step => !has[step]) ?? 'password'
}

export function hasNothingToDo(player: CurrentPlayer, isEditing: boolean): boolean {
  return !isEditing && isOnboardingComplete(player) && !player.no_password
}
