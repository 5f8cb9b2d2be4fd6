/*
 * Checks that an image stays removed when the answer to a running upload arrives after the
 * removal.
 */
import { pickPhoto } from '@quorvex/platform/photoPicker'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { ImageUploader } from './ImageUploader'
import { type UploadedImage, uploadImage } from './uploadImage'

jest.mock('@quorvex/platform/photoPicker', () => ({
  pickPhoto: jest.fn(),
  // The uploader looks for a waiting photo on mount and chains `catch` to the result, so this must
  // return a promise. `undefined` means that there is none.
  waitingPhoto: async () => undefined,
}))
jest.mock('./uploadImage')

test('removing an image while its replacement is uploading also discards the replacement', async () => {
  // Holds the resolver of the pending upload, so that the test decides when the upload ends.
  let answer = (_image: UploadedImage) => {}
  jest.mocked(pickPhoto).mockResolvedValue(async () => ({ mimeType: 'image/png', base64: 'AAAA' }))
  jest.mocked(uploadImage).mockReturnValue(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  const change = jest.fn()
  const image = { url: 'https://host/a.png' } as UploadedImage
  render(<ImageUploader publicId="cover" value={image} onChange={change} />, {
    wrapper: ThemeProvider,
  })
  await act(async () => void fireEvent.press(screen.getByLabelText('Replace image')))
  expect(screen.getByLabelText('Replace image')).toBeBusy()
  fireEvent.press(screen.getByText('Remove image'))
  await act(async () => answer(image))
  // One call with null: the late answer didn't reach `onChange`.
  expect(change.mock.calls).toEqual([[null]])
  expect(screen.getByLabelText('Replace image')).not.toBeBusy()
})
