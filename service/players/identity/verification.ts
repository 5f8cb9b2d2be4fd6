import { Refusal, type World } from '@quorvex/service/world'
import { notify } from '../notifications/notifications'
import type { Player, VouchedStatus } from '../state'
import { isUnderAge } from './ages'

export function verificationOf(player: Player) {
  const { vouched_status, vouched_reason, lastCheck } = player
  return {
    state: vouched_status,
    reason: vouched_reason ?? undefined,
    escalate_to_document: vouched_status === 'review' && lastCheck === 'bank',
  }
}

/** Returns why the player may not spend or move real money, or undefined if that is allowed. */
export function realMoneyProblem(world: World, player: Player): string | undefined {
  if (isUnderAge(player.dob, world.clock.now())) {
    return 'You need to be 18 to play with real money.'
  }
  if (player.vouched_status !== 'verified') return 'Verify your identity to play with real money.'
  return undefined
}

/**
 * Verifies the player's identity by the linked bank account. If the account holder has another name than
 * the player, an administrator has to decide.
 */
export function verifyByBank(world: World, player: Player) {
  const { bank_holder, bank_refusal, vouched_status, first_name, last_name } = player
  if (vouched_status !== 'unverified') return
  if (bank_refusal !== null) setVerificationStatus(world, player, 'failed', bank_refusal)
  if (bank_holder === null) return
  if (isUnderAge(player.dob, world.clock.now())) {
    throw new Refusal(422, 'You need to be 18 to verify your identity.')
  }
  const same = bank_holder.trim().toLowerCase() === `${first_name} ${last_name}`.toLowerCase()
  setVerificationStatus(world, player, same ? 'verified' : 'review')
}

/** The possible results of a photo ID check. "silent" means that the provider hasn't answered yet. */
export const PHOTO_OUTCOMES = ['verified', 'review', 'failed', 'silent'] as const
type PhotoOutcome = (typeof PHOTO_OUTCOMES)[number]

/** Stores the result of a photo ID check. */
export function verifyByPhoto(world: World, player: Player, outcome: PhotoOutcome) {
  if (player.vouched_status === 'verified' || outcome === 'silent') return
  if (isUnderAge(player.dob, world.clock.now())) {
    throw new Refusal(422, 'You need to be 18 to verify your identity.')
  }
  player.lastCheck = 'photo'
  setVerificationStatus(
    world,
    player,
    outcome,
    outcome === 'failed' ? 'Your ID could not be confirmed.' : null,
  )
}

export function setVerificationStatus(
  world: World,
  player: Player,
  status: VouchedStatus,
  reason: string | null = null,
) {
  player.vouched_status = status
  player.vouched_reason = reason
  if (status === 'verified') {
    notify(world, player, {
      title: 'You’re verified',
      body: 'Deposits, payouts and real-money trading are open.',
      category: 'account.security',
      importance: 'high',
      link: { pathname: '/wallet' },
    })
  }
  if (status === 'failed') {
    notify(world, player, {
      title: 'We couldn’t verify you',
      body: reason ?? 'Get in touch, and we’ll sort it out together.',
      category: 'account.security',
      importance: 'high',
      link: { pathname: '/account' },
    })
  }
}
