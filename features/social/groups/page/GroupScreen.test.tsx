/*
 * Runs the real group screen against a mocked service, session and router, and checks what is sent
 * and where the player ends up. The mocked requests read and write mockState, so a change made
 * through the page comes back with the next fetch. Calls worth checking are recorded in mockSent
 * and mockOpened. Each test starts with open, which resets the group and its roles, and then works
 * through press, which finds buttons by their accessible name.
 */
import type { GroupChange, SocialGroup } from '@quorvex/api'
import { ConfirmProvider } from '@quorvex/frame'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ThemeProvider } from '@quorvex/ui'
import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { GroupScreen } from './GroupScreen'

const GROUP: SocialGroup = {
  group_id: 5,
  name: 'Office Pool',
  viewer_role: 'owner',
  visibility: 'invite',
  standings_enabled: true,
  member_count: 3,
}

/** The state of the mocked service. */
const mockState = { group: GROUP, roles: new Map<number, string>(), isDown: false }
/**
 * The mock prefix is required: babel-jest hoists jest.mock above the imports and rejects factories
 * that refer to outer variables without it.
 */
const mockSent = jest.fn()
const mockOpened = jest.fn()

jest.mock('@quorvex/api', () => {
  const actual = jest.requireActual('@quorvex/api')
  // Wraps a request so that it looks at isDown on every call. A test can therefore fail the first
  // load and let the retry succeed without mocking again.
  const list = (answer: () => object) => async () => {
    if (mockState.isDown) throw new actual.RefusedError('Down', { status: 400 })
    return answer()
  }
  return {
    ...actual,
    // Not wrapped in list, so the group itself still loads while isDown is set and only the cards
    // inside the page fail.
    getGroup: async () => ({ group: mockState.group }),
    getGroupMembers: list(() => ({
      members: [...mockState.roles].map(([player_id, role]) => ({ player_id, role })),
    })),
    getGroupStandings: list(() => ({ standings: [], settled: 0 })),
    getGroupEngagements: list(() => ({ engagements: [] })),
    getPlayersByIds: async (ids: string[]) => ({
      players: ids.map(player_id => ({ player_id, username: `player${player_id}` })),
    }),
    setGroupMemberRole: async (_id: number, player: number, role: string) => {
      mockState.roles.set(player, role)
    },
    // Records the bare change before merging it, so tests can check that only the edited fields
    // were sent.
    updateGroup: async (_id: number, change: GroupChange) => {
      mockSent(change)
      mockState.group = { ...mockState.group, ...change }
    },
    deleteGroup: async (...args: unknown[]) => mockSent('delete', ...args),
    transferGroupOwnership: async (...args: unknown[]) => mockSent('transfer', ...args),
    // The group stays but the viewer's role goes, which is the state the screen shows as not being
    // in the group.
    leaveGroup: async () => {
      mockState.group = { ...mockState.group, viewer_role: null }
    },
  }
})
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  // A string, while the keys of the roles are numbers. The rows convert before comparing, so
  // player 7 is the viewer.
  useApi: () => ({ ready: true, authenticated: true, playerId: '7' }),
}))
jest.mock('expo-router', () => ({
  ...jest.requireActual('expo-router'),
  router: { dismissTo: (address: string) => mockOpened(address) },
  Stack: { Screen: () => null },
  useLocalSearchParams: () => ({ id: '5' }),
}))

// Only mockOpened is cleared here. Expectations on mockSent therefore look at its latest calls, or
// at a call that no earlier test makes.
beforeEach(() => mockOpened.mockClear())
const client = makeQueryClient()
// Removes the wait between retries so that errors appear quickly. The existing query defaults are
// spread in because setDefaultOptions replaces them instead of merging.
client.setDefaultOptions({ queries: { ...client.getDefaultOptions().queries, retryDelay: 0 } })
// The client is shared by all the tests, so its cache must be emptied or a test could start with
// the previous one's group.
afterEach(() => client.clear())

/**
 * Leaves isDown alone, so a test can set it before opening. The role given for the group is also
 * used for player 7 in the member list, which keeps the two answers consistent.
 */
async function open(group: Partial<SocialGroup> = {}) {
  mockState.group = { ...GROUP, ...group }
  mockState.roles = new Map([
    [7, group.viewer_role ?? 'owner'],
    [8, 'member'],
    [9, 'member'],
  ])
  render(<GroupScreen />, {
    wrapper: ({ children }) => (
      <QueryClientProvider client={client}>
        <ThemeProvider>
          <ConfirmProvider>{children}</ConfirmProvider>
        </ThemeProvider>
      </QueryClientProvider>
    ),
  })
  // This title is part of the page for people in the group, so open needs a group with a viewer
  // role. It shows even when the members fail to load.
  await screen.findByText('Members')
}

const press = async (name: string) => {
  // Takes the last match because a name can occur twice: "Delete group" is both the button in the
  // settings and the confirm button of the dialog.
  const button = (await screen.findAllByRole('button', { name })).at(-1)
  await act(async () => void (button && fireEvent.press(button)))
}

test('the owner can change the role of the chosen member, and make them the owner', async () => {
  await open()
  // The second round undoes the first, member to admin and back, so it also checks that the sheet
  // picks up the new role when it is opened again.
  for (const [change, role] of [
    ['Make admin', 'admin'],
    ['Remove as admin', 'member'],
  ] as const) {
    await press('Manage @player9')
    await press(change)
    // A Map keeps the position of a key that is set again, so the values stay in the order of
    // players 7, 8 and 9.
    await waitFor(() => expect([...mockState.roles.values()]).toEqual(['owner', 'member', role]))
  }
  await press('Manage @player9')
  await press('Make owner')
  await press('Transfer ownership')
  expect(mockSent).toHaveBeenLastCalledWith('transfer', 5, 9)
})

test('only the owner can delete the group, and only after confirming it', async () => {
  await open({ viewer_role: 'admin' })
  await press('Settings')
  expect(screen.getByText('Save changes')).toBeOnTheScreen()
  expect(screen.queryByText('Danger zone')).toBeNull()
  // The second half needs a fresh start: with the cache kept, the screen could begin with the
  // admin's copy of the group.
  screen.unmount()
  client.clear()
  await open()
  await press('Settings')
  expect(screen.getByText('Danger zone')).toBeOnTheScreen()
  await press('Delete group')
  expect(await screen.findByText('Delete Office Pool?')).toBeOnTheScreen()
  // The first press has only opened the dialog. The next press finds the dialog's button and sends
  // the request.
  expect(mockSent).not.toHaveBeenCalledWith('delete', 5)
  await press('Delete group')
  expect(mockSent).toHaveBeenLastCalledWith('delete', 5)
  await waitFor(() => expect(mockOpened).toHaveBeenLastCalledWith('/groups'))
})

test('a group’s options are saved when pressed, even if already selected, and its texts with “Save changes”', async () => {
  await open()
  await press('Settings')
  const choose = async (name: RegExp) =>
    act(async () => void fireEvent.press(screen.getByRole('radio', { name })))
  await choose(/^No standings/)
  await choose(/^Invite only/)
  // "Invite only" was already selected, yet it is expected as a second request. Each request holds
  // just its own field.
  await waitFor(() =>
    expect(mockSent.mock.calls.slice(-2)).toEqual([
      [{ standings_enabled: false }],
      [{ visibility: 'invite' }],
    ]),
  )
  // The trailing space is deliberate input: a description is sent exactly as typed, while a name
  // is trimmed.
  fireEvent.changeText(screen.getByLabelText('Description'), 'Every Friday ')
  // Simulates a rename by someone else while the description is being edited. The untouched name
  // field must follow it, and the later save must not send a name.
  mockState.group = { ...mockState.group, name: 'Weekly Pool' }
  await act(() => client.refetchQueries())
  await waitFor(() => expect(screen.getByLabelText('Name')).toHaveDisplayValue('Weekly Pool'))
  await press('Save changes')
  await waitFor(() => expect(mockSent).toHaveBeenLastCalledWith({ description: 'Every Friday ' }))
})

test('text typed in the group’s settings is kept when the admin loses their role', async () => {
  await open({ viewer_role: 'admin' })
  await press('Settings')
  fireEvent.changeText(screen.getByLabelText('Description'), 'Every Friday')
  // The settings button disappears with the role, but the open sheet and its text must remain.
  mockState.group = { ...mockState.group, viewer_role: 'member' }
  await act(() => client.refetchQueries())
  expect(screen.getByLabelText('Description')).toHaveDisplayValue('Every Friday')
})

test('leaving a group opens the list of groups', async () => {
  await open({ viewer_role: 'member' })
  await press('Leave group')
  await press('Leave')
  await waitFor(() => expect(mockOpened).toHaveBeenLastCalledWith('/groups'))
})

test('parts of the group’s page that could not be loaded show an error and can be retried', async () => {
  // Set before opening, so that the first loads fail; a failed refetch would keep the old data and
  // show no error rows.
  mockState.isDown = true
  await open()
  for (const what of ['members', 'standings', 'contests'])
    expect(await screen.findByText(`Couldn't load the ${what}.`)).toBeOnTheScreen()
  mockState.isDown = false
  for (const again of screen.getAllByText('Try again'))
    await act(async () => void fireEvent.press(again))
  expect(await screen.findByText('@player9')).toBeOnTheScreen()
  expect(screen.getByText('Nothing settled yet')).toBeOnTheScreen()
  expect(screen.getByText(/^Nothing yet\. Open/)).toBeOnTheScreen()
})
