import { WebView } from 'react-native-webview'

export type PageFrameProps = {
  title: string
  html: string
  /** The URL that the page sees as its own. It sets the page's origin. */
  baseUrl: string
  /** Only for browsers: the URL of a page on another origin, which receives the HTML and shows it. */
  frameUrl: string
  background: string
  /** Called with the messages that the page sends with `ReactNativeWebView.postMessage`. */
  onMessage: (text: string) => void
  onError: () => void
}

/** Shows HTML that the app has generated, isolated from the app. */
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
      // Without this, Android gives every drag to the scroll view around the page.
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
