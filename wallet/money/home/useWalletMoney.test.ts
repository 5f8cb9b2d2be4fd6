import { renderHook } from '@testing-library/react-native'
import { useWalletMoney } from './useWalletMoney'

let mockBalance: object
let mockLimit: object
jest.mock('@quorvex/frame/player', () => ({ useBalance: () => mockBalance }))
jest.mock('@quorvex/wallet/core', () => ({ useDepositLimit: () => mockLimit }))

const balance = (balance: number, dataUpdatedAt: number) => ({ data: { balance }, dataUpdatedAt })
const limit = (instant_deposits: number, dataUpdatedAt: number, state = {}) => ({
  data: { instant_deposits },
  dataUpdatedAt,
  ...state,
})

test('a deposit that another tab has made can’t be withdrawn while the limits are on their way', () => {
  ;[mockBalance, mockLimit] = [balance(100, 1), limit(0, 2)]
  const { result, rerender } = renderHook(useWalletMoney, { initialProps: undefined })
  const show = (...answers: [object, object]) => {
    ;[mockBalance, mockLimit] = answers
    rerender(undefined)
    return result.current.money?.withdrawable
  }
  expect(show(balance(100, 1), limit(0, 2))).toBe(100)
  expect(show(balance(125, 3), limit(0, 2, { isFetching: true }))).toBe(100)
  expect(show(balance(125, 3), limit(0, 2, { isError: true }))).toBe(100)
  expect(show(balance(90, 4), limit(0, 2, { isFetching: true }))).toBe(90)
  expect(show(balance(125, 3), limit(25, 5))).toBe(100)
  expect(show(balance(150, 6), limit(25, 7))).toBe(125)
})
