/*
 * Renders the profile card against a mocked API and changes the first name, then the last name.
 * The endpoint takes both names at once, so the assertions look at the name the player did not
 * touch. The mocked profile answers are consumed in order, which makes the sequence of page load,
 * first save and second save part of the test.
 */
import { updatePlayerName } from '@quorvex/api'
import { useMe } from '@quorvex/frame/player'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { ThemeProvider, toast } from '@quorvex/ui'
import { notifyManager, QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native'
import { ProfileCard } from './ProfileCard'

// An empty router is enough. The mocked player has no `vouched_status`, so the email row is locked
// and has no button that would call `router.push`.
jest.mock('expo-router', () => ({ router: {} }))
// The first answer fills the page and the second is for the read that the first save does. Later
// reads fail, so the second save has to use the cached profile.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getPlayerProfile: jest
    .fn()
    .mockResolvedValueOnce({ player: { player_id: 1, first_name: 'Ann', last_name: 'Lee' } })
    // The last name was changed on another device in the meantime.
    .mockResolvedValueOnce({ player: { player_id: 1, first_name: 'Ann', last_name: 'Ray' } })
    .mockRejectedValue(new Error('Down')),
  updatePlayerName: jest.fn(async () => ({})),
}))

// By default, queries notify components in a timeout, which would run after `act` has ended.
notifyManager.setScheduler(queueMicrotask)

function Page() {
  const { data } = useMe()
  return data && <ProfileCard player={data} />
}

/**
 * Opens the row by its accessible label, types the name and saves it. The label finds both the
 * edit button and the text field.
 */
async function changeName(label: string, name: string) {
  await userEvent.press(await screen.findByRole('button', { name: `Edit ${label}` }))
  fireEvent.changeText(screen.getByLabelText(label), name)
  const save = screen.getByRole('button', { name: 'Save' })
  // "Save" stays disabled until the refetch that follows the previous change has ended.
  await waitFor(() => expect(save).toBeEnabled(), { timeout: 4_000 })
  await userEvent.press(save)
}

test('changing one name sends the latest value of the other, even if the profile can’t be fetched', async () => {
  jest.spyOn(toast, 'success').mockImplementation(() => undefined)
  const queryClient = makeQueryClient()
  render(
    <QueryClientProvider client={queryClient}>
      <ApiContext value={{ ...NOT_STARTED, ready: true, authenticated: true, playerId: '1' }}>
        <ThemeProvider>
          <Page />
        </ThemeProvider>
      </ApiContext>
    </QueryClientProvider>,
  )
  // The page still shows "Lee" at this point, but the save reads the profile again and gets "Ray".
  await changeName('First name', 'Anna')
  expect(await screen.findByText('Anna')).toBeTruthy()
  expect(updatePlayerName).toHaveBeenLastCalledWith({ first_name: 'Anna', last_name: 'Ray' })
  // This read fails. The cache holds "Anna" and "Ray" since the first save, and "Zed" then
  // replaces "Ray".
  await changeName('Last name', 'Zed')
  await waitFor(() => expect(updatePlayerName).toHaveBeenCalledTimes(2))
  expect(updatePlayerName).toHaveBeenLastCalledWith({ first_name: 'Anna', last_name: 'Zed' })
  queryClient.clear()
})
