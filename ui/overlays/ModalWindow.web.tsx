import { announce, placesForNews, readAgain } from '@quorvex/platform/announce.web'
import { openLayers } from '@quorvex/platform/openLayers'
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
import { useNextStep } from './useNextStep'

/** By then, the browser has drawn the dialog's first frame. */
const MODAL_AFTER_MS = 100
const INPUTS = ['keydown', 'pointerdown']
/** Without the scrim, to which `showModal` gives the focus first. */
const CONTROLS = ':is(a, button, input, textarea, [tabindex]):not([tabindex="-1"])'

/**
 * A native modal dialog. It lies above everything else, traps the focus, closes on Escape and on the "Back"
 * gesture, and then returns the focus to where it was.
 */
export function ModalWindow({
  label = '',
  isAhead,
  isClosing,
  onClose,
  children,
}: ModalWindowProps) {
  const [place] = useState(() => document.createElement('div'))
  const [wasAhead] = useState(isAhead)
  // The height that an on-screen keyboard leaves free.
  const { height } = useWindowDimensions()
  const top = useSyncExternalStore(followView, () => topInView)
  const lastHeight = useRef(height)
  useEffect(() => {
    const field = document.activeElement
    // The keyboard has opened, and may cover the focused field.
    if (height < lastHeight.current && place.contains(field)) {
      field?.scrollIntoView({ block: 'nearest' })
    }
    lastHeight.current = height
  }, [place, height])

  /** The index of the control that had the focus last, keyed by step. */
  const lastControls = useRef<Record<string, number>>({})
  useNextStep(label, name => {
    const dialog = place.querySelector('dialog')
    if (!dialog) return
    // The pressed control was removed with its step, so nothing has the focus: make the screen reader start
    // again at the dialog. If a field of the new step has taken the focus, only announce the step.
    if (document.activeElement === document.body) readAgain(dialog)
    else announce(name, 'polite', dialog)
  })

  const leave = useEffectEvent(onClose)
  // The page beneath has changed. Close the dialog, because it belongs to the previous page.
  useEffect(() => {
    const leaveAll = () => leave()
    window.addEventListener('popstate', leaveAll)
    return () => window.removeEventListener('popstate', leaveAll)
  }, [])

  const goBack = () => {
    if (!isClosing && !openLayers.leaveLatest()) onClose()
  }
  return createPortal(
    <dialog
      tabIndex={-1}
      aria-label={label}
      inert={isClosing}
      style={{ ...wholeWindow, top, height }}
      onClick={keepInside}
      onFocus={({ target, currentTarget }) => {
        if (target === currentTarget) return
        lastControls.current[label] = controlsIn(currentTarget).indexOf(target)
      }}
      onKeyDown={event => {
        keepInside(event)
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
        // The browser closes the dialog anyway, and `makeModal` opens it again. Only then can it be closed
        // with an animation.
        event.currentTarget.addEventListener('close', () => goBack(), { once: true })
      }}
    >
      <Opening place={place} wasAhead={wasAhead} />
      {children}
    </dialog>,
    place,
  )
}

type OpeningProps = { place: HTMLElement; wasAhead: boolean }

/**
 * Adds the dialog to the page and opens it. Rendered before the content, so that the dialog is already open
 * when a field in it focuses itself.
 */
function Opening({ place, wasAhead }: OpeningProps) {
  useLayoutEffect(() => {
    const dialog = place.querySelector('dialog')
    if (!dialog) return
    placesForNews(dialog)
    const makeModal = () => {
      if (dialog.matches(':modal')) return
      dialog.open = false
      dialog.showModal()
      // `showModal` has focused the first control.
      dialog.focus()
    }
    document.body.append(place)
    // When a dialog becomes modal, browsers recalculate the styles of the whole page. A dialog that was
    // rendered in advance must appear fast, so it only becomes modal a little later, or at the player's next
    // input. But another open modal dialog would cover it until then, so in that case it becomes modal at
    // once.
    dialog.open = wasAhead && !document.querySelector(':modal')
    const delay = dialog.open ? setTimeout(makeModal, MODAL_AFTER_MS) : undefined
    if (!dialog.open) makeModal()
    for (const input of INPUTS) window.addEventListener(input, makeModal, true)
    // Browsers close a dialog at the second Escape, whatever the app does. But only the owner may close it,
    // so open it again.
    dialog.addEventListener('close', makeModal)
    return () => {
      clearTimeout(delay)
      for (const input of INPUTS) window.removeEventListener(input, makeModal, true)
      dialog.removeEventListener('close', makeModal)
      dialog.close()
      place.remove()
    }
  }, [place, wasAhead])
  return null
}

const controlsIn = (dialog: Element) => [...dialog.querySelectorAll<HTMLElement>(CONTROLS)]

/** React events also bubble to the components around the dialog, which may react to presses. */
function keepInside(event: MouseEvent | KeyboardEvent) {
  event.stopPropagation()
}

/**
 * How far the visible part of the page has moved down. Measured in advance, because measuring it when a
 * dialog opens would force a layout of the page.
 */
let topInView = 0
measureView()

/**
 * Phones' browsers may move the visible part of the page down to make space for the on-screen keyboard, and
 * the dialog follows it. But the dialog doesn't follow when the player has zoomed in and moves around.
 */
function measureView() {
  const { offsetTop = 0, height = 0, scale = 1 } = window.visualViewport ?? {}
  const covered = document.documentElement.clientHeight - height * scale
  topInView = Math.max(0, Math.min(offsetTop, covered))
}

const VIEW_MOVES = ['resize', 'scroll']
for (const move of VIEW_MOVES) window.visualViewport?.addEventListener(move, measureView)

function followView(look: () => void) {
  const view = window.visualViewport
  for (const move of VIEW_MOVES) view?.addEventListener(move, look)
  return () => {
    for (const move of VIEW_MOVES) view?.removeEventListener(move, look)
  }
}

const wholeWindow: CSSProperties = {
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
