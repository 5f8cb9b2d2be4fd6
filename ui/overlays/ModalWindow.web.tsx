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

/** The first frame is drawn by then. */
const MODAL_AFTER_MS = 100
const INPUTS = ['keydown', 'pointerdown']

/**
 * The browser's own modal dialog: it lies above everything, keeps focus inside, closes on Escape
 * and the back gesture, and gives focus back to where it was.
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
  // The part that an on-screen keyboard leaves free.
  const { height } = useWindowDimensions()
  const top = useSyncExternalStore(followView, () => topInView)
  const lastHeight = useRef(height)
  useEffect(() => {
    const field = document.activeElement
    // The keyboard has come, and the field lies beneath it.
    if (height < lastHeight.current && place.contains(field)) {
      field?.scrollIntoView({ block: 'nearest' })
    }
    lastHeight.current = height
  }, [place, height])

  useNextStep(label, name => {
    const dialog = place.querySelector('dialog')
    if (!dialog) return
    // What was pressed has gone with its step. A field that took the focus keeps it.
    if (document.activeElement === document.body) readAgain(dialog)
    else announce(name, 'polite', dialog)
  })

  const leave = useEffectEvent(onClose)
  // Another page has come beneath: what lay above the last one has lost its place.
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
      onKeyDown={keepInside}
      onCancel={event => {
        // A file chooser inside also says "cancel".
        if (event.target !== event.currentTarget) return
        event.preventDefault()
        if (event.cancelable) return goBack()
        // It closes all the same, and opens again. Nothing in it could move before.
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
 * Brings the window into the page. It stands before the content, for a field there to find the
 * dialog open when it takes focus.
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
      // The browser chose a control.
      dialog.focus()
    }
    document.body.append(place)
    // A modal window has the whole page styled anew: one that is to show at once becomes modal a
    // little later, but before the player does anything. Above others it would be hidden till then.
    dialog.open = wasAhead && !document.querySelector(':modal')
    const delay = dialog.open ? setTimeout(makeModal, MODAL_AFTER_MS) : undefined
    if (!dialog.open) makeModal()
    for (const input of INPUTS) window.addEventListener(input, makeModal, true)
    // Browsers let a second Escape through, but the owner decides when this window goes.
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

/** In React's tree the window may lie inside something that can be pressed. */
function keepInside(event: MouseEvent | KeyboardEvent) {
  event.stopPropagation()
}

/** Measured when the view moves: each window that opens would have the page laid out for it. */
let topInView = 0
measureView()

/**
 * To make room for its keyboard a phone's browser moves the view down the page: the window goes along. Whoever has
 * zoomed in moves about in it.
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
  // Not "hidden": that can still be scrolled, by focus moving into a panel that is sliding in.
  overflow: 'clip',
}
