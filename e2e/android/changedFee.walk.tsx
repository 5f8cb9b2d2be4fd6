import { WalletApi } from '@quorvex/api'
import { device, see, tap, type } from './phone'
import { comeBackAs, playerWithWallet } from './steps'

// By itself: what the catalogue has told is kept as long as the app runs.
test('no order leaves the app when its fee isn’t the one that was shown', async () => {
  device.location = 'granted'
  const order = jest.spyOn(WalletApi, 'createOrder')
  const { getItemByIdentifier } = WalletApi
  const catalogue = jest.spyOn(WalletApi, 'getItemByIdentifier')
  /** Until it is told to answer, the forms go by what the limits and the account say of the fee. */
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
  // The form has learned of it by now.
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
