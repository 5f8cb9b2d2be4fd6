import { WalletApi } from '@quorvex/api'
import { device, see, tap, type } from './phone'
import { openAppSignedIn, playerWithWallet } from './steps'

// The app caches the catalogue for as long as it runs, so this test needs a file of its own.
test('the app sends no deposit or withdrawal whose fee differs from the one that the player saw', async () => {
  device.location = 'granted'
  const order = jest.spyOn(WalletApi, 'createOrder')
  const { getItemByIdentifier } = WalletApi
  const catalogue = jest.spyOn(WalletApi, 'getItemByIdentifier')
  /**
   * Delays the catalogue's response until the returned function is called. The forms use the fee from the
   * limits and the account until then.
   */
  const delayCatalogue = () => {
    let release = () => {}
    const released = new Promise<void>(resolve => (release = resolve))
    catalogue.mockImplementation(async identifier => {
      await released
      const { item } = await getItemByIdentifier(identifier)
      return { item: item && { ...item, processing_fee: 0.1 } }
    })
    return release
  }
  const feeChanged = 'The fee has changed. Check the total, then try again.'

  const releaseDepositFee = delayCatalogue()
  await openAppSignedIn(await playerWithWallet(100), '/wallet')
  await tap('Deposit')
  await tap(/^Pay with/)
  await tap(/^PayPal/)
  await tap(/authorised user/)
  await tap('Deposit $25.00')
  releaseDepositFee()
  await see(feeChanged)
  // By now the form has received the new fee.
  await tap('Try again')
  await see('$27.50')
  await tap('Close')

  const releaseWithdrawalFee = delayCatalogue()
  await tap('Withdraw')
  await tap('$50')
  await tap('Withdraw $50.00')
  releaseWithdrawalFee()
  await type('PIN', '2468')
  await tap('Confirm')
  await see(feeChanged)
  expect(order).not.toHaveBeenCalled()
  jest.restoreAllMocks()
})
