import type { CurrentPlayer } from '@quorvex/api'
import { Announced } from '@quorvex/platform/Announced'
import { PageFrame } from '@quorvex/platform/PageFrame'
import { VOUCHED_FRAME_URL, VOUCHED_PLUGIN_SRC } from '@quorvex/settings'
import { Button, Spinner, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { vouchedConfig, vouchedHtml } from './vouchedPage'

type VouchedProps = {
  me: CurrentPlayer
  callbackURL: string
  onDone: (jobId: string | undefined) => void
}

const NOT_LOADED = 'The verification service did not load.'
const LOAD_TIMEOUT_MS = 45_000

/** Shows the provider's identity check in a frame that is isolated from the app. */
export function VouchedNative({ me, callbackURL, onDone }: VouchedProps) {
  const [error, setError] = useState<string>()
  if (error === undefined) {
    return <Check me={me} callbackURL={callbackURL} onDone={onDone} onFailed={setError} />
  }
  return (
    <VStack flex={1} align="center" justify="center" padding="xl">
      <Announced urgent style={{ gap: spacing.md }}>
        <Text variant="h3" align="center">
          We could not start verification
        </Text>
        <Text color="textSecondary" align="center">
          {error}
        </Text>
      </Announced>
      <Button title="Try again" onPress={() => setError(undefined)} />
    </VStack>
  )
}

type CheckProps = VouchedProps & { onFailed: (error: string) => void }

function Check({ me, callbackURL, onDone, onFailed }: CheckProps) {
  const { colors } = useTheme().theme
  // Created once, because a new page would lose the photos that the player has already taken.
  const [html] = useState(() => vouchedHtml(vouchedConfig(me, callbackURL)))
  const [isMounted, setIsMounted] = useState(false)

  useEffect(() => {
    if (isMounted) return
    const timer = setTimeout(() => onFailed(NOT_LOADED), LOAD_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [isMounted, onFailed])

  const handleMessage = (text: string) => {
    const { type, job_id, message } = readMessage(text)
    if (type === 'mounted') setIsMounted(true)
    if (type === 'done') onDone(job_id)
    if (type === 'script_error') onFailed(NOT_LOADED)
    // After the check has started, ignore errors in the page: a reload would lose the player's photos.
    if (type === 'error' && !isMounted)
      onFailed(message || 'Something went wrong loading verification.')
  }
  return (
    <View style={{ flex: 1 }}>
      {/* Invisible while it loads, because its dark corners would show around the loading message. */}
      <View style={{ flex: 1, opacity: isMounted ? 1 : 0 }}>
        <PageFrame
          title="Photo ID check"
          html={html}
          baseUrl={new URL(VOUCHED_PLUGIN_SRC).origin}
          frameUrl={VOUCHED_FRAME_URL}
          background={colors.background}
          onMessage={handleMessage}
          onError={() => onFailed('The verification page failed to load.')}
        />
      </View>
      {!isMounted && (
        <VStack
          align="center"
          justify="center"
          background="background"
          style={StyleSheet.absoluteFill}
        >
          <Spinner size="large" />
          <Text color="textSecondary">Loading verification…</Text>
        </VStack>
      )}
    </View>
  )
}

type PageMessage = { type?: string; job_id?: string; message?: string }

/** Parses a message from the page. It may contain anything, because the page runs the provider's code. */
function readMessage(text: string): PageMessage {
  try {
    return Object(JSON.parse(text))
  } catch {
    return {}
  }
}
