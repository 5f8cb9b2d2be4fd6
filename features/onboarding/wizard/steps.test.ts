/*
 * Checks which steps the wizard has and where it starts. Each case changes only the fields it is
 * about in a complete profile, so the expected step follows from them alone.
 */
import type { CurrentPlayer } from '@quorvex/api'
import { firstStep, hasNothingToDo, wizardSteps } from './steps'

/**
 * Has no username, because that step isn't required for a complete profile.
 */
const COMPLETE: CurrentPlayer = {
  player_id: 7,
  first_name: 'Ana',
  last_name: 'Reyes',
  dob: '1990-01-05',
  email: 'ana@quorvex.example',
  verified: true,
}

// The last column counts from 1. Without a password the steps are name, dob, email, username and
// password, so the password is number 5.
test.each<[string, Partial<CurrentPlayer>, string, number]>([
  ['is new', { first_name: '', dob: '', verified: false, no_password: true }, 'name', 1],
  ['hasn’t confirmed their e-mail address', { verified: false }, 'email', 3],
  ['has no password', { no_password: true }, 'password', 5],
])(
  'the wizard starts at the first missing step for a player who %s',
  (_who, missingFields, step, stepNumber) => {
    const player = { ...COMPLETE, ...missingFields }
    expect(hasNothingToDo(player, false)).toBe(false)
    expect(firstStep(player, false)).toBe(step)
    expect(wizardSteps(player, false).indexOf(firstStep(player, false)) + 1).toBe(stepNumber)
  },
)

test('the wizard opens for a complete profile only to edit it, from the first step and without the welcome step', () => {
  expect(hasNothingToDo(COMPLETE, false)).toBe(true)
  expect(hasNothingToDo(COMPLETE, true)).toBe(false)
  expect(firstStep(COMPLETE, true)).toBe('name')
  // No password step either, because no_password isn't set.
  expect(wizardSteps(COMPLETE, true)).toEqual(['name', 'dob', 'email', 'username', 'discovery'])
})
