import {
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { createPortal } from 'react-dom'
import { useWindowDimensions } from 'react-native'
import type { ModalWindowProps } from './ModalWindow'

/** What lies beneath is dimmed by the content, which fades in. */
const NO_BACKDROP = 'dialog::backdrop { background: none }'

/**
 * The browser's own modal dialog: it lies above everything, keeps focus inside, closes on Escape
 * and the back gesture, and gives focus back to where it was.
 */
export function ModalWindow({ label, isClosing, onRequestClose, children }: ModalWindowProps) {
  const dialog = useRef<HTMLDialogElement>(null)
  // The part that an on-screen keyboard leaves free.
  const { height } = useWindowDimensions()
  const [isOpen, setIsOpen] = useState(false)

  useLayoutEffect(() => {
    const element = dialog.current
    if (!element) return
    const open = () => element.showModal()
    open()
    // Browsers let a second Escape through, but the owner decides when this window goes.
    element.addEventListener('close', open)
    // Only now the content: a field can't take focus in a dialog that is still closed.
    setIsOpen(true)
    return () => {
      element.removeEventListener('close', open)
      element.close()
    }
  }, [])

  // "Back" changes the page beneath: what lay above it has lost its place.
  const leave = useEffectEvent(onRequestClose)
  useEffect(() => {
    const goBack = () => leave()
    window.addEventListener('popstate', goBack)
    return () => window.removeEventListener('popstate', goBack)
  }, [])

  return createPortal(
    <dialog
      ref={dialog}
      tabIndex={-1}
      aria-label={label}
      inert={isClosing}
      style={{ ...wholeWindow, height }}
      onClick={keepClick}
      onKeyDown={keepFocus}
      onCancel={event => {
        // A file chooser inside also says "cancel".
        if (event.target !== event.currentTarget) return
        event.preventDefault()
        onRequestClose()
      }}
    >
      <style>{NO_BACKDROP}</style>
      {isOpen && children}
    </dialog>,
    document.body,
  )
}

/** In React's tree the window may lie inside something that can be pressed. */
function keepClick(event: MouseEvent) {
  event.stopPropagation()
}

const TAB_STOPS = 'a[href], button:enabled, input:enabled, textarea:enabled, [tabindex]'

/** Leaves the last control for the first and the other way round: Tab never ends outside. */
function keepFocus(event: KeyboardEvent<HTMLDialogElement>) {
  event.stopPropagation()
  if (event.key !== 'Tab') return
  const dialog = event.currentTarget
  const stops = [...dialog.querySelectorAll<HTMLElement>(TAB_STOPS)].filter(
    stop => stop.tabIndex >= 0 && stop.checkVisibility(),
  )
  const [first, last] = [stops.at(0), stops.at(-1)]
  const focused = document.activeElement
  const leaves = event.shiftKey ? focused === first || focused === dialog : focused === last
  if (!leaves) return
  event.preventDefault()
  const next = event.shiftKey ? last : first
  next?.focus()
}

const wholeWindow: CSSProperties = {
  position: 'fixed',
  inset: 0,
  display: 'flex',
  flexDirection: 'column',
  width: '100%',
  maxWidth: 'none',
  maxHeight: 'none',
  margin: 0,
  padding: 0,
  border: 'none',
  outline: 'none',
  background: 'none',
  // Not "hidden": that can still be scrolled, by focus moving into a panel that is sliding in.
  overflow: 'clip',
}
