import { WebView } from 'react-native-webview'

export type PageFrameProps = {
  title: string
  html: string
  /** Where the page seems to come from. */
  baseUrl: string
  /** Browsers write it into this page, which waits for it on an origin of its own. */
  frameUrl: string
  background: string
  /** What the page says by `ReactNativeWebView.postMessage`. */
  onMessage: (text: string) => void
  onError: () => void
}

/** Shows a page that the app has written, without letting it into the app. */
export function PageFrame({
  title,
  html,
  baseUrl,
  background,
  onMessage,
  onError,
}: PageFrameProps) {
  return (
    <WebView
      aria-label={title}
      source={{ html, baseUrl }}
      originWhitelist={['*']}
      allowFileAccess={false}
      // The screen around it scrolls too: without this Android gives it every drag.
      nestedScrollEnabled
      allowsInlineMediaPlayback
      mediaPlaybackRequiresUserAction={false}
      mediaCapturePermissionGrantType="grant"
      onMessage={event => onMessage(event.nativeEvent.data)}
      onError={onError}
      style={{ flex: 1, backgroundColor: background }}
    />
  )
}
