/*
 * Builds links to shared things and passes them to the share sheet with their texts. The hook
 * reads the player's referral code when a component renders, and returns a function that puts the
 * code into the link.
 */
import { getMyCodeRequest } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { CANONICAL_HOST } from '../links/links'
import type { ShareContent } from './shareContent'
import { useShare } from './useShare'

export type ShareExtras = Record<string, string | undefined>

/** Returns a short link. It contains the sender's referral code, for players who sign up through it. */
export function shareUrlFor(
  kind: string,
  id: string,
  referralCode?: string,
  extra: ShareExtras = {},
): string {
  const query = new URLSearchParams()
  // Extras come after the code, so one named `refer` would replace it. Empty and undefined values
  // are left out.
  for (const [name, value] of Object.entries({ refer: referralCode, ...extra })) {
    if (value) query.set(name, value)
  }
  const search = query.toString()
  // Without encoding, a slash in the id would start a new path segment.
  return `${CANONICAL_HOST}/s/${kind}/${encodeURIComponent(id)}${search && `?${search}`}`
}

/** The player's own referral code, which their links contain. */
function useMyReferralCode(): string | undefined {
  const { data } = useAccountQuery({
    queryKey: ['promos', 'my-code'],
    queryFn: getMyCodeRequest,
    select: answer => answer.player_referral?.referral_code || undefined,
    staleTime: 1_800_000,
    meta: { silent: true },
  })
  return data
}

type Activity = { kind: string; id: string; content: ShareContent; extra?: ShareExtras }

export function useShareActivity() {
  const share = useShare()
  const referralCode = useMyReferralCode()
  // Sharing doesn't wait for the code: until it has loaded, links go out without it.
  return ({ kind, id, content, extra }: Activity) =>
    share({
      title: content.og.title,
      message: content.headline,
      link: shareUrlFor(kind, id, referralCode, extra),
    })
}
