/*
 * Runs the feedback form with a mocked service, photo picker and image host, inside a small page
 * that can close and reopen it. The tests decide themselves when an upload or a report finishes,
 * so they can open the keyboard or close the form in between. The helpers find the controls by
 * their labels, so changing a label in the form breaks them.
 */
import { submitFeedback } from '@quorvex/api'
import { makeQueryClient } from '@quorvex/frame/queries'
import { pickPhoto } from '@quorvex/platform/photoPicker'
import { Button, ThemeProvider, toast } from '@quorvex/ui'
import { notifyManager, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native'
import { useState } from 'react'
import { Keyboard } from 'react-native'
import { FeedbackSheet } from './FeedbackSheet'

jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  submitFeedback: jest.fn(),
}))
// The picker resolves to a second function, which resolves to the picture's data.
jest.mock('@quorvex/platform/photoPicker', () => ({
  pickPhoto: jest.fn(async () => async () => ({ mimeType: 'image/png', base64: 'AA==' })),
  waitingPhoto: async () => undefined,
}))
jest.mock('expo-router', () => ({
  usePathname: () => '/markets',
  useSegments: () => ['markets'],
  useGlobalSearchParams: () => ({}),
}))

// Notify components in a microtask, so that they re-render within `act` and not after it.
notifyManager.setScheduler(queueMicrotask)

const queryClient = makeQueryClient()

/**
 * The sheet stays mounted and only `visible` changes, so the tests depend on the form resetting
 * itself.
 */
function Page() {
  const [isOpen, setIsOpen] = useState(true)
  return (
    <QueryClientProvider client={queryClient}>
      <ThemeProvider>
        <Button title="Report" onPress={() => setIsOpen(true)} />
        <FeedbackSheet visible={isOpen} onClose={() => setIsOpen(false)} />
      </ThemeProvider>
    </QueryClientProvider>
  )
}

const press = (name: string) => userEvent.press(screen.getByRole('button', { name }))
const type = (words: string) => fireEvent.changeText(screen.getByLabelText('What happened?'), words)

/** Closes the form, and waits until it has been reset. */
async function closeForm() {
  // More than one button can be called "Close", so this takes the first.
  const [close] = screen.getAllByRole('button', { name: 'Close' })
  await userEvent.press(close as never)
  await waitFor(() => expect(screen.queryByLabelText('What happened?')).not.toBeOnTheScreen())
  // The 350 ms outlast the 300 ms after which `FeedbackSheet` replaces the form. Waiting inside
  // `act` gets the new form rendered before the test goes on.
  await act(() => new Promise(resolve => setTimeout(resolve, 350)))
}

/** Mocks the image host. Uploads finish when the returned function is called. */
function mockImageHost() {
  // Does nothing until `send` replaces it, so an upload must have started before the returned
  // function has any effect.
  let endUpload = () => {}
  class Upload {
    upload = {}
    status = 200
    responseText = '{"secure_url":"https://images.example/1.png"}'
    onloadend?: () => void
    open() {}
    send() {
      endUpload = () => this.onloadend?.()
    }
  }
  Object.assign(globalThis, { XMLHttpRequest: Upload })
  return () => act(async () => endUpload())
}

// The tests share one query client, so what one test leaves in it has to be removed before the
// next.
afterEach(() => {
  queryClient.clear()
  jest.restoreAllMocks()
})

test('a report can only be sent once its picture is uploaded, even if the keyboard opens and closes meanwhile', async () => {
  const keyboard: Record<string, () => void> = {}
  // Keeps each listener under its event's name, so that the test can fire the keyboard's events by
  // hand.
  jest.spyOn(Keyboard, 'addListener').mockImplementation((event, listener) => {
    keyboard[event] = listener as () => void
    return { remove: () => undefined } as never
  })
  const finishUpload = mockImageHost()
  render(<Page />)
  await press('Add an image')
  await waitFor(() => expect(pickPhoto).toHaveBeenCalled())
  // The form hides its image picker from here until `keyboardDidHide`. The upload has to survive
  // that.
  await act(async () => keyboard.keyboardDidShow?.())
  type('The price jumped')
  await act(async () => keyboard.keyboardDidHide?.())
  expect(screen.getByRole('button', { name: 'Uploading image…' })).toBeDisabled()

  await finishUpload()
  await press('Send feedback')
  // `toMatchObject` ignores the other fields of the report, such as the route and the versions.
  expect(jest.mocked(submitFeedback).mock.lastCall?.[0]).toMatchObject({
    message: 'The price jumped',
    screenshot_url: 'https://images.example/1.png',
  })
})

test('an upload from a closed form neither delays the next report nor is attached to it', async () => {
  const finishUpload = mockImageHost()
  render(<Page />)
  await press('Add an image')
  await closeForm()
  await press('Report')
  type('Something else')
  // The first form's upload is still running here. The button is enabled because the new form has
  // an upload state of its own.
  expect(screen.getByRole('button', { name: 'Send feedback' })).toBeEnabled()
  await finishUpload()
  expect(screen.queryByRole('button', { name: 'Replace image' })).toBeNull()
})

test('a toast appears when a report fails after its form was closed', async () => {
  const errorToast = jest.spyOn(toast, 'error').mockImplementation(() => undefined)
  // The promise's constructor runs its function at once, so `rejectReport` is the real one before
  // the form sends anything.
  let rejectReport = (_failure: Error) => {}
  jest.mocked(submitFeedback).mockReturnValue(new Promise((_, reject) => (rejectReport = reject)))
  render(<Page />)
  type('The price jumped')
  await press('Send feedback')
  await closeForm()
  await act(async () => rejectReport(new Error('Too many reports.')))
  await waitFor(() =>
    expect(errorToast).toHaveBeenCalledWith("We couldn't send your feedback — Too many reports."),
  )
})
