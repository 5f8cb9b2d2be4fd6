import { useEffect, useEffectEvent, useRef } from 'react'
import type { PageFrameProps } from './PageFrame'

export type { PageFrameProps }

/** Gives the page the same way to speak to the app as a phone does. */
const MESSENGER =
  "<script>window.ReactNativeWebView = { postMessage: text => parent.postMessage(text, '*') }</script>"

/**
 * The page gets no origin: it reaches neither the app nor what the app stores. Browsers keep the
 * camera from such a page, so a check that needs one has to go on at the player's phone.
 */
export function PageFrame({ title, html, background, onMessage }: PageFrameProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const hear = useEffectEvent(({ source, data }: MessageEvent) => {
    if (source === frame.current?.contentWindow && typeof data === 'string') onMessage(data)
  })
  useEffect(() => {
    const listener = (event: MessageEvent) => hear(event)
    window.addEventListener('message', listener)
    return () => window.removeEventListener('message', listener)
  }, [])
  return (
    <iframe
      ref={frame}
      title={title}
      sandbox="allow-scripts"
      srcDoc={html.replace('<head>', `<head>${MESSENGER}`)}
      style={{ flex: 1, width: '100%', border: 0, backgroundColor: background }}
    />
  )
}
