/** Offers the latest challenge that waits for the player's answer. */
export function PendingChallengeBar() {
  return null
}
