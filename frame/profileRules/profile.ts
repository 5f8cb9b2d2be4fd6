import type { CurrentPlayer } from '@quorvex/api'

export const DISCOVERY_OPTIONS = [
  'Friend or family',
  'Instagram',
  'TikTok',
  'X / Twitter',
  'YouTube',
  'Podcast',
  'Search',
  'News / article',
  'Other',
] as const

/** Returns which parts of the profile are complete. An e-mail address only counts once it is confirmed. */
export function profileCompletion(player: CurrentPlayer | null | undefined) {
  return {
    name: Boolean(player?.first_name && player.last_name),
    dob: Boolean(player?.dob),
    email: Boolean(player?.verified),
  }
}

export function isOnboardingComplete(player: CurrentPlayer | null | undefined): boolean {
  const { name, dob, email } = profileCompletion(player)
  return name && dob && email
}

/** Shown wherever players can only continue with a complete profile. */
export const FINISH_PROFILE = {
  title: 'Finish setting up your account',
  detail:
    'We need your name, date of birth and a verified email before we can verify you. It is the same information your bank already has.',
  actionLabel: 'Finish my profile',
  route: '/(onboarding)/profile',
} as const

export function isValidEmail(text: string): boolean {
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text.trim())
}

export function isValidUsername(text: string): boolean {
  return /^\w{3,20}$/.test(text.trim())
}
