/*
 * Tests saves whose response may get lost although the service has carried them out: confirming an
 * e-mail address and setting a password. The two requests are mocked, while the query cache is
 * real and is filled by hand with the profile that the hook looks up after a failure.
 */
import { confirmPlayerEmail, createPlayerPassword, UnansweredError } from '@quorvex/api'
import { meQuery } from '@quorvex/frame/player'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { renderHook } from '@testing-library/react-native'
import { useSaveProfile } from './useSaveProfile'

// The rest of the module stays real, because the hook recognizes a lost response by the class
// UnansweredError.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  confirmPlayerEmail: jest.fn(),
  createPlayerPassword: jest.fn(),
}))

const client = new QueryClient({ defaultOptions: { queries: { gcTime: Infinity } } })
// The tests share the client, so a confirmed address must not carry over to the next one.
afterEach(() => client.clear())

/**
 * Each call mounts a new hook that remembers no earlier passwords or codes. A test of several
 * saves in a row must keep using the result of one call.
 */
const open = () =>
  renderHook(useSaveProfile, {
    wrapper: ({ children }) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    ),
  }).result.current

/** Puts the profile into the cache, as if it had been refetched. */
const cacheProfile = (player: object) => client.setQueryData(meQuery.queryKey, { player })

const NO_RESPONSE = new UnansweredError('Network Error')

test('an e-mail code without a response counts as accepted if the profile shows the address as confirmed', async () => {
  jest.mocked(confirmPlayerEmail).mockRejectedValueOnce(NO_RESPONSE)
  cacheProfile({ verified: true, email: 'ann@quorvex.example' })
  // Passes if nothing is thrown.
  await open().emailCode('ann@quorvex.example', '123456')
})

test('the password typed last is set, even after earlier ones and lost responses', async () => {
  let storedPassword: string | undefined
  let responds = true
  const set = jest.mocked(createPlayerPassword)
  // Stands in for the service: it takes any first password, but replaces one only if the current
  // password is right.
  set.mockImplementation(async ({ password, current_password }) => {
    if (storedPassword !== undefined && current_password !== storedPassword) {
      throw new Error('That is not your current password.')
    }
    storedPassword = password
    if (!responds) throw NO_RESPONSE
  })
  const { password } = open()
  await password('mistyped-1')
  await password('secret-1')
  expect(storedPassword).toBe('secret-1')
  await password('secret-1')
  // The third call sent nothing, because "secret-1" was the only password the player could have.
  expect(set).toHaveBeenCalledTimes(2)

  responds = false
  // The password is stored before the error is thrown, so the hook must now consider both
  // "mistyped-2" and "secret-1". The next save succeeds with the first of them.
  await expect(password('mistyped-2')).rejects.toBe(NO_RESPONSE)
  responds = true
  await password('secret-2')
  expect(storedPassword).toBe('secret-2')
  // The password was changed on another device.
  storedPassword = 'other-1'
  // The hook knows only "secret-2". Once that is refused there is nothing left to try, and the
  // refusal reaches the player.
  await expect(password('secret-3')).rejects.toThrow('That is not your current password.')
})

test('an e-mail code fails if it is wrong, or if it has no response and only the old address is confirmed', async () => {
  const { emailCode } = open()
  cacheProfile({ verified: true, email: 'old@quorvex.example' })
  // The profile shows this very address as confirmed, but a refused code was never possibly
  // accepted, so the error stands.
  jest.mocked(confirmPlayerEmail).mockRejectedValueOnce(new Error('Wrong code'))
  await expect(emailCode('old@quorvex.example', '000000')).rejects.toThrow('Wrong code')
  // Here the code may have been accepted, but the profile still shows the other address.
  jest.mocked(confirmPlayerEmail).mockRejectedValueOnce(NO_RESPONSE)
  await expect(emailCode('new@quorvex.example', '123456')).rejects.toBe(NO_RESPONSE)
})
