/*
 * Shows the page at `url` inside the app, filling the space its parent gives it, with a loading
 * view at first.
 */
import { WebView } from 'react-native-webview'

export function ProviderPage({ url }: { url: string }) {
  return (
    <WebView
      source={{ uri: url }}
      // Banks redirect from one site to another.
      originWhitelist={['https://*', 'http://*']}
      allowFileAccess={false}
      domStorageEnabled
      javaScriptEnabled
      startInLoadingState
      style={{ flex: 1 }}
    />
  )
}
