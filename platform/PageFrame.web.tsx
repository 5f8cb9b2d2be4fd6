import { useEffect, useEffectEvent, useRef } from 'react'
import type { PageFrameProps } from './PageFrame'

export type { PageFrameProps }

/**
 * The page has an origin of its own: it gets the camera and a storage, and reaches neither the app
 * nor what the app stores.
 */
export function PageFrame({ title, html, frameUrl, background, onMessage }: PageFrameProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const { origin: frameOrigin } = new URL(frameUrl)
  const hear = useEffectEvent(({ source, origin, data }: MessageEvent) => {
    const page = frame.current?.contentWindow
    if (!page || source !== page || origin !== frameOrigin || typeof data !== 'string') return
    if (data === 'ready') page.postMessage(html, frameOrigin)
    else onMessage(data)
  })
  useEffect(() => {
    const listener = (event: MessageEvent) => hear(event)
    window.addEventListener('message', listener)
    return () => window.removeEventListener('message', listener)
  }, [])
  // On the app's own origin it would be a part of the app: there it stays without any, and unheard.
  const isApart = frameOrigin !== window.location.origin
  return (
    <iframe
      ref={frame}
      title={title}
      src={frameUrl}
      allow="camera"
      sandbox={isApart ? 'allow-scripts allow-forms allow-same-origin' : 'allow-scripts'}
      style={{ flex: 1, width: '100%', border: 0, backgroundColor: background }}
    />
  )
}
