/** Reminds the player whom they set out to challenge. */
export function ChallengeIntentBar() {
  return null
}
