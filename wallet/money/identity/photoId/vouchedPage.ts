/*
 * Builds the web page that runs the provider's identity check. The player's data and the callback
 * URL become an options object, which is written into the page's script as escaped JSON. The page
 * then loads the plug-in, mounts it and posts messages that VouchedNative reads.
 */
import type { CurrentPlayer } from '@quorvex/api'
import { VOUCHED_APP_ID, VOUCHED_PLUGIN_SRC, VOUCHED_SANDBOX } from '@quorvex/settings'

/**
 * Without a base it returns no URL, which callers take as a sign to wait. The base must not end in
 * a slash, since the path brings its own.
 */
export function vouchedCallbackUrl(authBase: string | undefined): string | undefined {
  return authBase && `${authBase}/v1/players/vouch/hook`
}

/** Returns the options of the provider's plug-in. */
export function vouchedConfig(player: CurrentPlayer, callbackURL: string) {
  // Spreading a missing value adds no key, so the plug-in gets only the details that are known.
  const { first_name, last_name, email, phone } = player
  return {
    verification: {
      ...(first_name && { firstName: first_name }),
      ...(last_name && { lastName: last_name }),
      ...(email && { email }),
      ...(phone && { phone: String(phone) }),
      enableIPAddress: true,
    },
    id: 'camera',
    face: 'camera',
    showUploadFirst: false,
    appId: VOUCHED_APP_ID,
    callbackURL,
    sandbox: VOUCHED_SANDBOX,
    crossDevice: true,
    crossDeviceQRCode: true,
    includeBackId: true,
    cameraScreenLabelBackId: 'Please turn ID over to capture back',
    theme: { name: 'verbose' },
  }
}

/** Returns the page that loads the plug-in. It reports the progress of the check to the app as JSON. */
export function vouchedHtml(config: object): string {
  // The order in the script matters: window.onerror is set before the plug-in is requested, and
  // its handlers before it is appended. The callbacks are added to config in the page because JSON
  // can't carry functions. “mounted” must be sent, or VouchedNative gives up after 45 s.
  return `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">
<title>Photo ID check</title>
<style>
  html, body { height: 100%; margin: 0; background: #0b1220; color: #f4f6f9; font-family: system-ui, sans-serif }
  #vouched-container { min-height: 100% }
  #fallback { padding: 24px; text-align: center }
</style>
</head>
<body>
<div id="vouched-container"></div>
<div id="fallback" hidden>We could not load identity verification. Check your connection and try again.</div>
<script>
  const report = message => {
    try { window.ReactNativeWebView.postMessage(JSON.stringify(message)) } catch {}
  }
  const fail = message => {
    document.getElementById('fallback').hidden = false
    report(message)
  }
  window.onerror = message => report({ type: 'error', message: String(message) })

  const config = ${toScriptJson(config)}
  const plugin = document.createElement('script')
  plugin.src = ${toScriptJson(VOUCHED_PLUGIN_SRC)}
  plugin.async = true
  plugin.onerror = () => fail({ type: 'script_error' })
  plugin.onload = () => {
    try {
      config.onDone = job => report({ type: 'done', job_id: job?.id && String(job.id) })
      config.onSurveyDone = () => report({ type: 'survey_done' })
      window.Vouched(config).mount('#vouched-container')
      report({ type: 'mounted' })
    } catch (error) {
      fail({ type: 'error', message: error?.message || String(error) })
    }
  }
  document.head.append(plugin)
</script>
</body>
</html>`
}

/**
 * Converts a value to JSON that is safe inside a script element. A player's name may contain "</script>", and
 * old browsers treat U+2028 and U+2029 as line breaks.
 */
function toScriptJson(value: unknown): string {
  return JSON.stringify(value).replace(
    /[<\u2028\u2029]/g,
    character => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  )
}
