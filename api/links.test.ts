/*
 * Checks the text that `shareLink` hands to React Native's share sheet, and which failures it
 * keeps from its caller. `Share.share` is replaced by a spy, so no sheet opens.
 */
import { Share } from 'react-native'
import { shareLink } from './links'

jest.mock('@quorvex/platform/storage', () => ({}))
jest.mock('@quorvex/platform/secureStore', () => ({}))
jest.mock('@quorvex/platform/randomId', () => ({}))

const share = jest.spyOn(Share, 'share')

// Without a URL the link counts as empty text, so "Join us " keeps its trailing space.
test.each([
  ['Join us', 'https://q.example/1', 'Join us https://q.example/1'],
  ['Join us', undefined, 'Join us '],
  ['', 'https://q.example/1', 'https://q.example/1'],
  [undefined, undefined, ''],
])('shareLink with the message %j and the URL %j shares %j', async (message, url, shared) => {
  share.mockResolvedValue({ action: 'sharedAction' })
  await shareLink('Party', message, url)
  expect(share).toHaveBeenLastCalledWith(
    { title: 'Party', message: shared, url },
    { dialogTitle: 'Party' },
  )
})

test('shareLink resolves if the player closes the share sheet, and rejects if sharing fails', async () => {
  share.mockRejectedValueOnce(new Error('User cancelled'))
  await shareLink('Party')
  // "Closed" doesn't contain "cancelled", so here the code alone marks the dismissal.
  share.mockRejectedValueOnce(Object.assign(new Error('Closed'), { code: 'ERR_CANCELED' }))
  await shareLink('Party')
  share.mockRejectedValueOnce(new Error('No app can share this'))
  await expect(shareLink('Party')).rejects.toThrow('No app can share this')
})
