/** The rules for a player's profile: when it is complete, what is valid, and when a player is old enough. */

export { explainTakenUsername, useAvailability } from './availability'
export {
  dobProblem,
  dobToISO,
  formatDobDisplay,
  isDobValid,
  isUnderMinAge,
  MIN_AGE,
  maskDob,
} from './dateOfBirth'
export {
  DISCOVERY_OPTIONS,
  FINISH_PROFILE,
  isOnboardingComplete,
  isValidEmail,
  isValidUsername,
  profileCompletion,
} from './profile'
