/*
 * Checks when `askPermission` turns to the system's request, with expo-location replaced by mocks.
 * Each row gives the permission already known and the number of requests expected from it.
 */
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
  ['a location permission that has been granted is not requested again', GRANTED, 0],
  ['a missing location permission is requested', ASKABLE, 1],
  [
    'a missing location permission is requested even if the system may not show its prompt again',
    { ...ASKABLE, canAskAgain: false },
    1,
  ],
])('%s', async (_whom, known, promptCount) => {
  jest.mocked(getForegroundPermissionsAsync).mockResolvedValue(known)
  // The reset drops the calls counted in earlier rows. The request grants, so rows with a missing
  // permission end as "granted" too.
  const ask = jest.mocked(requestForegroundPermissionsAsync).mockReset().mockResolvedValue(GRANTED)
  expect(await location.askPermission()).toBe('granted')
  expect(ask).toHaveBeenCalledTimes(promptCount)
})
