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

/** An e-mail address counts once it is confirmed. */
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

/** What a player reads wherever only a complete profile leads on. */
export const FINISH_PROFILE = {
  title: 'Finish setting up your account',
  detail:
    'We need your name, date of birth and a verified email before we can verify you. It is the same information your bank already has.',
  actionLabel: 'Finish my profile',
  route: '/(onboarding)/profile',
} as const

const AFTER_CHECK = {
  review: {
    title: 'Your identity is being checked',
    detail:
      'Deposits, withdrawals and cash trades open up once that is done. You do not need to do anything.',
    actionLabel: 'See how it stands',
    route: '/wallet',
  },
  failed: {
    title: 'We could not confirm who you are',
    detail:
      'Deposits, withdrawals and cash trades need a verified account. You can try again with a photo ID.',
    actionLabel: 'Try verification again',
    route: '/verify-identity',
  },
} as const

/** What whoever has been through a check reads instead: no bank is linked for it once more. */
export function afterCheck(player: CurrentPlayer | undefined) {
  const status = player?.vouched_status
  return status === 'review' || status === 'failed' ? AFTER_CHECK[status] : undefined
}

export function isValidEmail(text: string): boolean {
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text.trim())
}

export function isValidUsername(text: string): boolean {
  return /^\w{3,20}$/.test(text.trim())
}
