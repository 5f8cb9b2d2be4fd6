import { UnansweredError, WalletApi } from '@quorvex/api'
import { device, see, tap, type } from './phone'
import { comeBackAs, playerWithWallet } from './steps'

// By itself: what the catalogue has told is kept as long as the app runs.
test('no order leaves the app when its fee isn’t the one that was shown', async () => {
  device.location = 'granted'
  const order = jest.spyOn(WalletApi, 'createOrder')
  const { getItemByIdentifier } = WalletApi
  const catalogue = jest.spyOn(WalletApi, 'getItemByIdentifier')
  const withNewFee = async (identifier: string) => {
    const { item } = await getItemByIdentifier(identifier)
    return { item: item && { ...item, processing_fee: 0.1 } }
  }
  const hasChanged = 'The fee has changed. Check the total, then try again.'

  // Without the catalogue the forms go by what the limits and the account say of the fee.
  catalogue.mockRejectedValue(new UnansweredError('Network error'))
  await comeBackAs(await playerWithWallet(100), '/wallet')
  await tap('Deposit')
  await tap(/^Pay with/)
  await tap(/^PayPal/)
  await tap(/authorised user/)
  await see('Deposit $25.00')
  catalogue.mockImplementation(withNewFee)
  await tap('Deposit $25.00')
  await see(hasChanged)
  // The form has learned of it by now.
  await tap('Try again')
  await see('$27.50')
  await tap('Close')

  let tellFee = () => {}
  const isTold = new Promise<void>(resolve => (tellFee = resolve))
  catalogue.mockImplementation(identifier => isTold.then(() => withNewFee(identifier)))
  await tap('Withdraw')
  await tap('$50')
  await tap('Withdraw $50.00')
  tellFee()
  await type('PIN', '2468')
  await tap('Confirm')
  await see(hasChanged)
  expect(order).not.toHaveBeenCalled()
  jest.restoreAllMocks()
})
