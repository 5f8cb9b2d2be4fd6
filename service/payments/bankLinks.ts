import { findAddress, type Player } from '@quorvex/service/players'
import { hashToFraction, Refusal, type World } from '@quorvex/service/world'
import { findMethod, storeMethod } from './methods'
import { createPage, removePage } from './providers/questions'
import { type Method, newPlaceholder, walletOf } from './state'

/** What the bank can report about the account's holder. The player chooses it on the simulated bank's page. */
export const HOLDER_REPORTS = ['same', 'other', 'refused', 'silent'] as const
export type HolderReport = (typeof HOLDER_REPORTS)[number]

export const BANK_NAME = 'Harbor Savings Bank'

/**
 * Creates the bank's page on which the player links an account. Does nothing
 * if the account is already linked.
 */
export function startLink(
  world: World,
  player: Player,
  account_id: string,
  player_address_id: string,
  origin: string,
): Method {
  const method = findMethod(walletOf(world, player.player_id), account_id)
  if (method.bank) return method
  if (!method.ibt_placeholder) throw new Refusal(422, 'That payment method is no bank account.')
  const { player_address_id: address } = findAddress(player, player_address_id)
  removePage(world, method)
  const redirect_url = createPage(world, { placeholder: method, player }, origin)
  return Object.assign(method, {
    status: 'redirect',
    redirect_url,
    default_billing_address_id: address,
  })
}

/**
 * Completes the linking of a bank account. The wallet's placeholder, with which the player started, becomes
 * the linked account. A new placeholder lets the player link another one.
 */
export function finishLink(world: World, player: Player, method: Method, report: HolderReport) {
  const lastFour = lastFourOf(method)
  const wallet = walletOf(world, player.player_id)
  closePage(world, method)
  storeMethod(
    world,
    wallet,
    Object.assign(method, {
      ibt_placeholder: false,
      bank: { bank_name: BANK_NAME, lastFour },
      account_label: `${BANK_NAME} ****${lastFour}`,
    }),
  )
  if (!wallet.methods.some(other => other.ibt_placeholder)) {
    wallet.methods.push(newPlaceholder(world))
  }
  const own = `${player.first_name} ${player.last_name}`
  player.bank_holder = { same: own, other: `${own} Jr.`, refused: null, silent: null }[report]
  player.bank_refusal = report === 'refused' ? 'Your bank could not confirm who you are.' : null
}

export function refuseLink(world: World, method: Method) {
  closePage(world, method)
  method.status = 'pending'
}

export function lastFourOf({ account_id }: Method): string {
  return String(Math.floor(hashToFraction(account_id) * 10_000)).padStart(4, '0')
}

function closePage(world: World, method: Method) {
  removePage(world, method)
  method.redirect_url = undefined
}
