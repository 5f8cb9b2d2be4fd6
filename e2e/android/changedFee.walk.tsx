import { WalletApi } from '@quorvex/api'
import { device, see, tap, type } from './phone'
import { comeBackAs, playerWithWallet } from './steps'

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
  const holdCatalogue = () => {
    let answer = () => {}
    const isTold = new Promise<void>(resolve => (answer = resolve))
    catalogue.mockImplementation(async identifier => {
      await isTold
      const { item } = await getItemByIdentifier(identifier)
      return { item: item && { ...item, processing_fee: 0.1 } }
    })
    return answer
  }
  const hasChanged = 'The fee has changed. Check the total, then try again.'

  const tellDepositFee = holdCatalogue()
  await comeBackAs(await playerWithWallet(100), '/wallet')
  await tap('Deposit')
  await tap(/^Pay with/)
  await tap(/^PayPal/)
  await tap(/authorised user/)
  await tap('Deposit $25.00')
  tellDepositFee()
  await see(hasChanged)
  // By now the form has received the new fee.
  await tap('Try again')
  await see('$27.50')
  await tap('Close')

  const tellWithdrawalFee = holdCatalogue()
  await tap('Withdraw')
  await tap('$50')
  await tap('Withdraw $50.00')
  tellWithdrawalFee()
  await type('PIN', '2468')
  await tap('Confirm')
  await see(hasChanged)
  expect(order).not.toHaveBeenCalled()
  jest.restoreAllMocks()
})
