/*
 * Serves the wallet's settings: agreeing to the terms, and setting, changing and checking the PIN.
 * Handlers find the requesting player's wallet and mostly answer with its settings record. The PIN
 * functions are asynchronous and must be awaited: otherwise the record could show the old state,
 * and a refusal would come too late to change the answer.
 */
import { ExactText, fields, OneOf, type Routes } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { changePin, confirmPin, GUARDED_ACTIONS, setPin, settingsRecord, unlock } from '../settings'
import { type Wallet, walletOf } from '../state'

const Pin = ExactText(200)
const ONE_PIN = fields({ pin: Pin })
const TWO_PINS = fields({ pin: Pin, new_pin: Pin })
/**
 * A confirmation is for one named action, unlike `unlock`, which gets no action.
 */
const CONFIRMATION = fields({ pin: Pin, action: OneOf(...GUARDED_ACTIONS) })

export function settingsRoutes(app: Routes, world: World) {
  const answer = (wallet: Wallet) => ({ wallet_settings: settingsRecord(world, wallet) })
  // Borrows the type of the request from `requirePlayer`, so the two can't drift apart.
  const walletFor = (request: Parameters<typeof requirePlayer>[1]) =>
    walletOf(world, requirePlayer(world, request).player_id)

  app.get('/v1/settings/me', async request => answer(walletFor(request)))

  app.post('/v1/settings/terms/agree', async request => {
    const wallet = walletFor(request)
    // Changes the wallet in place. Agreeing again has no further effect.
    wallet.agreed_to_terms = true
    return answer(wallet)
  })

  app.post('/v1/settings/pin/set', { schema: { body: ONE_PIN } }, async request => {
    const wallet = walletFor(request)
    await setPin(world, wallet, request.body.pin)
    return answer(wallet)
  })

  app.post('/v1/settings/pin/change', { schema: { body: TWO_PINS } }, async request => {
    const wallet = walletFor(request)
    await changePin(world, wallet, request.body.pin, request.body.new_pin)
    return answer(wallet)
  })

  app.post('/v1/settings/pin/authenticate', { schema: { body: ONE_PIN } }, async request => {
    const wallet = walletFor(request)
    await unlock(world, wallet, request.body.pin)
    return answer(wallet)
  })

  app.post('/v2/wallet/pin/confirm', { schema: { body: CONFIRMATION } }, async request => {
    const { pin, action } = request.body
    await confirmPin(world, walletFor(request), pin, action)
    return { result: 'success' }
  })
}
