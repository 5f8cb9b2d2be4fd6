import type { CurrentPlayer } from '@quorvex/api'
import { isOnboardingComplete, profileCompletion } from '@quorvex/frame/profileRules'

export type Step = 'name' | 'dob' | 'email' | 'username' | 'password' | 'discovery' | 'welcome'

/** Players who edit their profile have seen the welcome step before, so it's left out. */
export function wizardSteps({ no_password }: CurrentPlayer, isEditing: boolean): Step[] {
  const steps: Step[] = ['name', 'dob', 'email', 'username']
  if (no_password) steps.push('password')
  steps.push('discovery')
  return isEditing ? steps : [...steps, 'welcome']
}

/** Returns the first required step that isn't complete. If all are, only the password is missing. */
export function firstStep(player: CurrentPlayer, isEditing: boolean): Step {
  if (isEditing) return 'name'
  const has = profileCompletion(player)
  const required = ['name', 'dob', 'email'] as const
  return required.find(step => !has[step]) ?? 'password'
}

export function hasNothingToDo(player: CurrentPlayer, isEditing: boolean): boolean {
  return !isEditing && isOnboardingComplete(player) && !player.no_password
}
