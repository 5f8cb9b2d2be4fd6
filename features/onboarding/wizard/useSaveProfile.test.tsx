import { confirmPlayerEmail, createPlayerPassword, UnansweredError } from '@quorvex/api'
import { meQuery } from '@quorvex/frame/player'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { renderHook } from '@testing-library/react-native'
import { useSaveProfile } from './useSaveProfile'

jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  confirmPlayerEmail: jest.fn(),
  createPlayerPassword: jest.fn(),
}))

const client = new QueryClient({ defaultOptions: { queries: { gcTime: Infinity } } })
afterEach(() => client.clear())

const open = () =>
  renderHook(useSaveProfile, {
    wrapper: ({ children }) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    ),
  }).result.current

/** What the profile says when it is read anew. */
const profileSays = (player: object) => client.setQueryData(meQuery.queryKey, { player })

const LOST = new UnansweredError('Network Error')

test('a code or a first password that was taken without an answer counts as taken', async () => {
  jest.mocked(confirmPlayerEmail).mockRejectedValueOnce(LOST)
  profileSays({ verified: true, email: 'ann@quorvex.example' })
  await open().emailCode('ann@quorvex.example', '123456')

  const profile = open()
  jest.mocked(createPlayerPassword).mockRejectedValueOnce(LOST)
  profileSays({ no_password: true })
  await expect(profile.password('secret-1')).rejects.toBe(LOST)
  // Only now it is known, and the service takes no second first password.
  jest.mocked(createPlayerPassword).mockRejectedValue(new Error('Not your current password'))
  profileSays({ no_password: false })
  await expect(profile.password('secret-2')).rejects.toThrow('Not your current password')
  await profile.password('secret-1')
  // Of two that went unheard, either may be the one.
  jest.mocked(createPlayerPassword).mockRejectedValue(LOST)
  await expect(profile.password('secret-2')).rejects.toBe(LOST)
})

test('a wrong code is refused, and one for a new address isn’t taken for that of the old', async () => {
  const { emailCode } = open()
  profileSays({ verified: true, email: 'old@quorvex.example' })
  jest.mocked(confirmPlayerEmail).mockRejectedValueOnce(new Error('Wrong code'))
  await expect(emailCode('old@quorvex.example', '000000')).rejects.toThrow('Wrong code')
  jest.mocked(confirmPlayerEmail).mockRejectedValueOnce(LOST)
  await expect(emailCode('new@quorvex.example', '123456')).rejects.toBe(LOST)
})
