/** When a profile is complete and a player old enough: the one definition for the whole app. */

export { takenUsername, useAvailability } from './availability'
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
