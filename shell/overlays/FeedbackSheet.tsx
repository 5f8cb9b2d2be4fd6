/*
 * Collects a message and an optional screenshot, and sends them with the open page's path, its
 * route and the app's version. `FeedbackSheet` holds only a counter, used as the key of `Report`,
 * which holds the text, the picture and the state of the request. When the request succeeds, the
 * thanks take the place of the form. Closing either of them runs the same delayed reset, so the
 * next report starts empty.
 */
import { type Feedback, submitFeedback } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { updates } from '@quorvex/platform/updates'
import {
  Button,
  Field,
  Fieldset,
  Icon,
  ImageUploader,
  Sheet,
  Spinner,
  Text,
  type UploadedImage,
  useUpload,
  VStack,
} from '@quorvex/ui'
import Constants from 'expo-constants'
import { useGlobalSearchParams, usePathname, useSegments } from 'expo-router'
import { useEffect, useState } from 'react'
import { Keyboard, Platform } from 'react-native'

/** The form is reset after the sheet's closing animation, so that the player doesn't see it being emptied. */
const CLEAR_AFTER_MS = 300

/**
 * `FeedbackSheet` passes its own `close` down as `onClose`, so the inner components must call that
 * one for the form to be reset.
 */
type FeedbackSheetProps = {
  visible: boolean
  onClose: () => void
}

/** A form for feedback about the page that is open. */
export function FeedbackSheet({ visible, onClose }: FeedbackSheetProps) {
  // Each report has a form of its own, so that a late upload from one report doesn't end up in the next.
  const [reports, setReports] = useState(0)
  // Hides the sheet at once and raises the counter 300 ms later. The new key makes React drop the
  // old `Report` with its text, picture and request state. Closing twice within that time takes
  // the counter from 0 to 2, which only resets the form twice.
  const close = () => {
    onClose()
    setTimeout(() => setReports(count => count + 1), CLEAR_AFTER_MS)
  }
  return <Report key={reports} visible={visible} onClose={close} />
}

function Report({ visible, onClose }: FeedbackSheetProps) {
  const [message, setMessage] = useState('')
  const [screenshot, setScreenshot] = useState<UploadedImage | null>(null)
  const upload = useUpload()
  const isKeyboardUp = useIsKeyboardUp()
  const page = useCurrentPage()
  // While the form is open, a failure is shown at its field. If the form was closed before the
  // request failed, a toast that begins with `errorTitle` tells of it instead.
  const report = useWrite({
    mutationFn: submitFeedback,
    meta: { silent: 'here', errorTitle: "We couldn't send your feedback" },
  })

  // Sending comes before uploading if both are going on. Any label here also disables the button,
  // so a report can't be sent twice, or without a picture that is still uploading.
  const progressLabel = report.isPending
    ? 'Sending…'
    : upload.isUploading
      ? 'Uploading image…'
      : undefined
  // The button is disabled for a message of nothing but spaces, so the trimmed text isn't empty
  // here.
  const send = () =>
    report.mutate({
      message: message.trim(),
      ...page,
      ...screenshotFields(screenshot),
      ...versionFields(),
    })

  // Comes after all the hooks, because React needs them to run in the same order on every render.
  if (report.isSuccess) return <ThankYou visible={visible} onClose={onClose} />
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Send feedback"
      subtitle={`About this screen · ${page.screen}`}
      size="compact"
      footer={
        <Button
          title={progressLabel ?? (report.isError ? 'Try again' : 'Send feedback')}
          fullWidth
          leftIcon={progressLabel ? <Spinner /> : undefined}
          disabled={message.trim() === '' || progressLabel !== undefined}
          onPress={send}
        />
      }
    >
      <Fieldset isSending={report.isPending}>
        <Field
          label="What happened?"
          placeholder="What you were doing, what you expected, and what you saw instead."
          value={message}
          onChangeText={text => {
            setMessage(text)
            // Editing after a failure removes the error, and the button's title goes back from
            // "Try again" to "Send feedback".
            if (report.isError) report.reset()
          }}
          error={report.error ? failureText(report.error) : undefined}
          multiline
          numberOfLines={4}
          maxLength={4000}
        />
        {/* Only hidden, because unmounting it would lose an upload in progress. */}
        <VStack style={isKeyboardUp && { display: 'none' }}>
          <ImageUploader
            label="Screenshot (optional)"
            hint="Take a screenshot, then attach it here."
            publicId="feedback"
            aspect="square"
            crop={false}
            value={screenshot}
            onChange={setScreenshot}
            upload={upload}
          />
          <Text variant="caption" color="textSecondary">
            We include which screen you were on and your app version, so you don't have to.
          </Text>
        </VStack>
      </Fieldset>
    </Sheet>
  )
}

/**
 * Shown by the same `Report` that sent the feedback, until closing it changes the key and brings
 * back an empty form.
 */
function ThankYou({ visible, onClose }: FeedbackSheetProps) {
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      immediate
      title="Thank you"
      size="compact"
      footer={<Button title="Close" fullWidth onPress={onClose} />}
    >
      <VStack align="center">
        <Icon name="circle-check" size={40} color="primary" />
        <Text variant="h3" align="center">
          We got it — thank you.
        </Text>
        <Text color="textSecondary" align="center">
          Our team reads every one of these, and we'll look into what you sent. Reports like yours
          are how Quorvex gets better, so we really appreciate you taking the time.
        </Text>
      </VStack>
    </Sheet>
  )
}

/**
 * The reason loses its last full stop and the sentence adds one: "Too many reports." gives "We
 * couldn't send that — Too many reports." and not two stops.
 */
function failureText(failure: Error): string {
  // The service's message may already end with a full stop.
  const reason = errorMessage(failure, 'please try again').replace(/\.$/, '')
  return `We couldn't send that — ${reason}.`
}

/** The page that is open: its path, and its route for developers. */
function useCurrentPage() {
  // Segments keep the names of groups and parameters, as in `(tabs)`, which the path leaves out.
  // The route therefore tells which screen file was open, and the path what it was showing.
  const segments = useSegments()
  return {
    screen: usePathname() || '/',
    route_params: useGlobalSearchParams(),
    context: { route: `/${segments.join('/')}`, embedded: updates.isEmbedded },
  }
}

/**
 * Without a picture this returns an empty object, so that spreading it leaves both fields out of
 * the report.
 */
function screenshotFields(screenshot: UploadedImage | null): Partial<Feedback> {
  if (!screenshot) return {}
  const { url, public_id, width, height, bytes } = screenshot
  return { screenshot_url: url, screenshot: { public_id, width, height, bytes } }
}

/**
 * `Platform.Version` is a number on Android, so it is turned into text. If it is missing, the text
 * is empty and not "undefined".
 */
function versionFields() {
  return {
    platform: 'android',
    os_version: String(Platform.Version ?? ''),
    app_version: Constants.expoConfig?.version,
    runtime_version: updates.runtimeVersion,
    update_id: updates.updateId,
  }
}

/**
 * Starts as false and changes only with the keyboard's events. The listeners are added once per
 * mounted form and removed with it, so a form that was reset no longer gets them.
 */
function useIsKeyboardUp(): boolean {
  const [isUp, setIsUp] = useState(false)
  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', () => setIsUp(true))
    const hidden = Keyboard.addListener('keyboardDidHide', () => setIsUp(false))
    return () => {
      shown.remove()
      hidden.remove()
    }
  }, [])
  return isUp
}
