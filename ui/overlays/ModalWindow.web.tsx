import { announce, liveRegionsOf, readDialogAgain } from '@quorvex/platform/announce.web'
import { backNavigation } from '@quorvex/platform/backNavigation'
import {
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react'
import { createPortal } from 'react-dom'
import { useWindowDimensions } from 'react-native'
import type { ModalWindowProps } from './ModalWindow'
import { useStepChange } from './useStepChange'

/**
 * The delay before a dialog that was rendered in advance becomes modal. By then, the
 * browser has drawn its first frame.
 */
const MODAL_AFTER_MS = 100
const INPUT_EVENTS = ['keydown', 'pointerdown']
/** Without the scrim, to which `showModal` gives the focus first. */
const CONTROLS = ':is(a, button, input, textarea, [tabindex]):not([tabindex="-1"])'

/**
 * A native modal dialog. It lies above everything else, traps the focus, closes on Escape and on the "Back"
 * gesture, and then returns the focus to where it was.
 */
export function ModalWindow({
  label = '',
  isPrerendered,
  isClosing,
  onClose,
  children,
}: ModalWindowProps) {
  const [container] = useState(() => document.createElement('div'))
  const [wasPrerendered] = useState(isPrerendered)
  // The height that an on-screen keyboard leaves free.
  const { height } = useWindowDimensions()
  const top = useSyncExternalStore(subscribeToViewport, () => visibleTop)
  const lastHeight = useRef(height)
  useEffect(() => {
    const field = document.activeElement
    // The keyboard has opened, and may cover the focused field.
    if (height < lastHeight.current && container.contains(field)) {
      field?.scrollIntoView({ block: 'nearest' })
    }
    lastHeight.current = height
  }, [container, height])

  /** The index of the control that had the focus last, keyed by step. */
  const lastControls = useRef<Record<string, number>>({})
  useStepChange(label, name => {
    const dialog = container.querySelector('dialog')
    if (!dialog) return
    // If the pressed control was removed with the previous step, nothing has the focus. Then
    // make the screen reader start again at the dialog. If a field of the new step has taken
    // the focus, only announce the step.
    if (document.activeElement === document.body) readDialogAgain(dialog)
    else announce(name, 'polite', dialog)
  })

  const close = useEffectEvent(onClose)
  // The page beneath has changed. Close the dialog, because it belongs to the previous page.
  useEffect(() => {
    const closeWindow = () => close()
    window.addEventListener('popstate', closeWindow)
    return () => window.removeEventListener('popstate', closeWindow)
  }, [])

  const goBack = () => {
    if (!isClosing && !backNavigation.closeLatestLayer()) onClose()
  }
  return createPortal(
    <dialog
      tabIndex={-1}
      aria-label={label}
      inert={isClosing}
      style={{ ...dialogStyle, top, height }}
      onClick={stopPropagation}
      onFocus={({ target, currentTarget }) => {
        if (target === currentTarget) return
        lastControls.current[label] = controlsIn(currentTarget).indexOf(target)
      }}
      onKeyDown={event => {
        stopPropagation(event)
        const { key, shiftKey, target, currentTarget } = event
        if (key !== 'Tab' || shiftKey || target !== currentTarget) return
        // Back from another step, the player continues where they left this one.
        const lastControl = controlsIn(currentTarget)[lastControls.current[label] ?? -1]
        if (!lastControl) return
        event.preventDefault()
        lastControl.focus()
      }}
      onCancel={event => {
        // File inputs in the dialog also send "cancel" events.
        if (event.target !== event.currentTarget) return
        event.preventDefault()
        if (event.cancelable) return goBack()
        // This event can't be cancelled, so the browser closes the dialog at once. `makeModal` opens it
        // again, and then `goBack` can close it with an animation.
        event.currentTarget.addEventListener('close', () => goBack(), { once: true })
      }}
    >
      <DialogOpener container={container} wasPrerendered={wasPrerendered} />
      {children}
    </dialog>,
    container,
  )
}

type DialogOpenerProps = { container: HTMLElement; wasPrerendered: boolean }

/**
 * Adds the dialog to the page and opens it. Rendered before the content, so that the dialog is already open
 * when a field in it focuses itself.
 */
function DialogOpener({ container, wasPrerendered }: DialogOpenerProps) {
  useLayoutEffect(() => {
    const dialog = container.querySelector('dialog')
    if (!dialog) return
    liveRegionsOf(dialog)
    const makeModal = () => {
      if (dialog.matches(':modal')) return
      dialog.open = false
      dialog.showModal()
      // `showModal` has focused the first control.
      dialog.focus()
    }
    document.body.append(container)
    // When a dialog becomes modal, browsers recalculate the styles of the whole page, which takes time. So
    // a dialog that was rendered in advance first opens without being modal. It becomes modal a little
    // later, or at the player's next input. If another modal dialog is open, it would cover this one until
    // then, so this one becomes modal at once.
    dialog.open = wasPrerendered && !document.querySelector(':modal')
    const delay = dialog.open ? setTimeout(makeModal, MODAL_AFTER_MS) : undefined
    if (!dialog.open) makeModal()
    for (const input of INPUT_EVENTS) window.addEventListener(input, makeModal, true)
    // Browsers close a dialog at the second Escape, whatever the app does. But only the owner may close it,
    // so open it again.
    dialog.addEventListener('close', makeModal)
    return () => {
      clearTimeout(delay)
      for (const input of INPUT_EVENTS) window.removeEventListener(input, makeModal, true)
      dialog.removeEventListener('close', makeModal)
      dialog.close()
      container.remove()
    }
  }, [container, wasPrerendered])
  return null
}

const controlsIn = (dialog: Element) => [...dialog.querySelectorAll<HTMLElement>(CONTROLS)]

/** React events also bubble to the components around the dialog, which may react to presses. */
function stopPropagation(event: MouseEvent | KeyboardEvent) {
  event.stopPropagation()
}

/**
 * How far the visible part of the page has moved down. Measured in advance, because measuring it when a
 * dialog opens would force a layout of the page.
 */
let visibleTop = 0
measureVisibleTop()

/**
 * On phones, browsers may move the visible part of the page down to make space for the on-screen
 * keyboard. The dialog then moves with it. The visible part also moves when the player has zoomed in and
 * scrolls, but then the dialog stays in place.
 */
function measureVisibleTop() {
  const { offsetTop = 0, height = 0, scale = 1 } = window.visualViewport ?? {}
  const covered = document.documentElement.clientHeight - height * scale
  visibleTop = Math.max(0, Math.min(offsetTop, covered))
}

const VIEWPORT_EVENTS = ['resize', 'scroll']
for (const eventName of VIEWPORT_EVENTS)
  window.visualViewport?.addEventListener(eventName, measureVisibleTop)

function subscribeToViewport(listener: () => void) {
  const view = window.visualViewport
  for (const eventName of VIEWPORT_EVENTS) view?.addEventListener(eventName, listener)
  return () => {
    for (const eventName of VIEWPORT_EVENTS) view?.removeEventListener(eventName, listener)
  }
}

const dialogStyle: CSSProperties = {
  position: 'fixed',
  left: 0,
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
  // Not "hidden", because the browser could then scroll the dialog when the focus moves into a panel that is
  // sliding in.
  overflow: 'clip',
}
