import { useEffect, useEffectEvent, useRef } from 'react'
import type { PageFrameProps } from './PageFrame'

export type { PageFrameProps }

/**
 * Shows HTML that the app has generated, in a frame from another origin. There it can use the camera and its
 * own storage, but can't access the app or the app's data.
 */
export function PageFrame({ title, html, frameUrl, background, onMessage }: PageFrameProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const { origin: frameOrigin } = new URL(frameUrl)
  const handleMessage = useEffectEvent(({ source, origin, data }: MessageEvent) => {
    const page = frame.current?.contentWindow
    if (!page || source !== page || origin !== frameOrigin || typeof data !== 'string') return
    if (data === 'ready') page.postMessage(html, frameOrigin)
    else onMessage(data)
  })
  useEffect(() => {
    const listener = (event: MessageEvent) => handleMessage(event)
    window.addEventListener('message', listener)
    return () => window.removeEventListener('message', listener)
  }, [])
  // A frame from our own origin could escape the sandbox through allow-same-origin, so it gets an opaque
  // origin, and its messages are ignored.
  const isOtherOrigin = frameOrigin !== window.location.origin
  return (
    <iframe
      ref={frame}
      title={title}
      src={frameUrl}
      allow="camera"
      sandbox={isOtherOrigin ? 'allow-scripts allow-forms allow-same-origin' : 'allow-scripts'}
      style={{ flex: 1, width: '100%', border: 0, backgroundColor: background }}
    />
  )
}
