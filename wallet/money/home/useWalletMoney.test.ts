import { renderHook } from '@testing-library/react-native'
import { useWalletMoney } from './useWalletMoney'

let mockBalance: object
let mockLimit: object
jest.mock('@quorvex/frame/player', () => ({ useBalance: () => mockBalance }))
jest.mock('@quorvex/wallet/core', () => ({ useDepositLimit: () => mockLimit }))

const balance = (balance: number) => ({ data: { balance } })
const limit = (instant_deposits: number, state = {}) => ({ data: { instant_deposits }, ...state })

test('money that arrives after the limits were fetched can’t be withdrawn until they are refetched', () => {
  const isStale = { isStale: true }
  mockBalance = balance(100)
  mockLimit = limit(0, isStale)
  const { result, rerender } = renderHook(useWalletMoney, { initialProps: undefined })
  const show = (...queries: [object, object]) => {
    ;[mockBalance, mockLimit] = queries
    rerender(undefined)
    return result.current.money?.withdrawable
  }
  expect(result.current.money).toBeUndefined()
  expect(show(balance(100), limit(0))).toBe(100)
  expect(show(balance(125), limit(0, isStale))).toBe(100)
  expect(show(balance(90), limit(0, isStale))).toBe(90)
  expect(show(balance(125), limit(25))).toBe(100)
  expect(show(balance(150), limit(25))).toBe(125)
})
