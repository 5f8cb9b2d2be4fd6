import {
  getForegroundPermissionsAsync,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
} from 'expo-location'
import { location } from './location'

jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: jest.fn(),
  requestForegroundPermissionsAsync: jest.fn(),
}))

const GRANTED = { granted: true, canAskAgain: true } as LocationPermissionResponse
const ASKABLE = { ...GRANTED, granted: false }

test.each([
  ['nobody who has allowed it', GRANTED, 0],
  ['whoever has not', ASKABLE, 1],
  ['whoever the system may have stopped asking', { ...ASKABLE, canAskAgain: false }, 1],
])('the system asks %s for the location', async (_whom, known, questions) => {
  jest.mocked(getForegroundPermissionsAsync).mockResolvedValue(known)
  const ask = jest.mocked(requestForegroundPermissionsAsync).mockReset().mockResolvedValue(GRANTED)
  expect(await location.askPermission()).toBe('granted')
  expect(ask).toHaveBeenCalledTimes(questions)
})
