/*
 * Checks that a retry reuses the draft while the fields are unchanged, and creates a second
 * contest once they differ. Creation is mocked to record each title, so the list of titles shows
 * how many contests were made.
 */
import { act, renderHook } from '@testing-library/react-native'
import { ContestPageWrapper } from '../testing'
import { EMPTY_EXTRAS, emptyShared } from './form/fields'
import type { CreateForm } from './form/useCreateForm'
import { useCreateContest } from './useCreateContest'

/**
 * The mock prefix is what lets the hoisted jest.mock factories refer to these variables.
 */
const mockCreated: unknown[] = []
const mockActivate = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  createEngagement: async (_type: string, { title }: { title: string }) => {
    mockCreated.push(title)
    // The key carries the running count, so the last assertion can tell that the second contest
    // was opened and not the first.
    return { engagement_key: `squares:${mockCreated.length}` }
  },
  activateEngagement: async (key: string) => mockActivate(key),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: '7' }),
}))

const formOf = (title: string) =>
  ({
    type: 'squares',
    fields: { type: 'squares', shared: { ...emptyShared(0), title }, extras: EMPTY_EXTRAS },
    issues: [],
    buildPayload: () => ({ title }),
  }) as unknown as CreateForm

test('a draft that failed to open is reused only if the contest has not changed', async () => {
  // Both of the first two submits fail at opening, which leaves a draft behind.
  mockActivate.mockRejectedValue(new Error('Busy.'))
  const { result, rerender } = renderHook(
    ({ title }: { title: string }) => useCreateContest(formOf(title)),
    {
      wrapper: ContestPageWrapper,
      initialProps: { title: 'Free' },
    },
  )
  const submit = () => act(() => result.current.submit())
  await submit()
  await submit()
  expect(mockCreated).toEqual(['Free'])
  // The new title changes the hash of the fields, so the draft no longer matches.
  rerender({ title: 'For ten dollars' })
  mockActivate.mockResolvedValue({})
  await submit()
  expect(mockCreated).toEqual(['Free', 'For ten dollars'])
  expect(mockActivate).toHaveBeenLastCalledWith('squares:2')
})
