import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { WorkingSales } from './WorkingSales'

jest.mock('@quorvex/frame/player', () => ({
  usePlayerSettings: () => ({ pricePreference: 'cents' }),
}))

test('of several sales the one beside the button is cancelled', () => {
  const confirmCancel = jest.fn()
  const sale = (order_id: number) => ({ order_id, price: 0.6, open_amt: 5 })
  render(
    <ThemeProvider>
      <WorkingSales
        title="Comets to win"
        sales={[sale(7), sale(8)]}
        requestedId={7}
        cancelling={{ isCancelling: () => false, confirmCancel }}
      />
    </ThemeProvider>,
  )
  expect(screen.getAllByText(/\$3\.00 if it fills$/)).toHaveLength(2)
  fireEvent.press(screen.getAllByText('Cancel').at(-1) ?? screen.root)
  expect(confirmCancel).toHaveBeenCalledWith(8, 'sale')
})
