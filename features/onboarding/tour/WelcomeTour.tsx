import { useInnerPage } from '@quorvex/frame'
import { PagerPage } from '@quorvex/platform/PagerPage'
import { Button, HStack, Sheet, spacing, successFeedback, useTheme } from '@quorvex/ui'
import { useEffect, useRef, useState } from 'react'
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  useWindowDimensions,
  View,
} from 'react-native'
import { TOUR_PAGES } from './pages'

const MAX_PAGE_WIDTH = 520

const SCROLL_END_MS = 80

type WelcomeTourProps = { visible: boolean; onClose: () => void }

/** A few pages that explain the app to new players and offer the most important settings. */
export function WelcomeTour({ visible, onClose }: WelcomeTourProps) {
  const window = useWindowDimensions()
  const [width, setWidth] = useState(Math.min(window.width, MAX_PAGE_WIDTH))
  const [page, setPage] = useState(0)
  const [wasVisible, setWasVisible] = useState(visible)
  if (visible !== wasVisible) {
    setWasVisible(visible)
    if (visible) setPage(0)
  }
  const pager = useRef<ScrollView>(null)
  const isLast = page === TOUR_PAGES.length - 1

  /** The page to which a button is scrolling, until the scroll ends. */
  const targetPage = useRef<number>(undefined)
  const goTo = (next: number) => {
    targetPage.current = next
    setPage(next)
    pager.current?.scrollTo({ x: next * width, animated: true })
  }
  const goBack = () => goTo(page - 1)
  useInnerPage(visible ? page : 0, goBack)

  /** Browsers have no event for the end of a swipe: it's over when no scroll event follows for a moment. */
  const scrollEndTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(scrollEndTimer.current), [])
  const handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { x } = nativeEvent.contentOffset
    clearTimeout(scrollEndTimer.current)
    scrollEndTimer.current = setTimeout(() => {
      const target = targetPage.current
      if (target === undefined) setPage(Math.round(x / Math.max(1, width)))
      else if (Math.abs(x - target * width) < 1) targetPage.current = undefined
      // Focus moving into the page can stop the scroll early or make it overshoot, so jump to the page.
      else pager.current?.scrollTo({ x: target * width, animated: false })
    }, SCROLL_END_MS)
  }

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Welcome"
      size="tall"
      scrollable={false}
      footer={
        <>
          <PageDots count={TOUR_PAGES.length} current={page} />
          <HStack gap="md">
            <Button
              variant="secondary"
              title={page === 0 ? 'Skip' : 'Back'}
              repeatable
              style={{ flex: 1 }}
              onPress={page === 0 ? onClose : goBack}
            />
            <Button
              title={isLast ? 'Start trading' : 'Next'}
              repeatable
              style={{ flex: 2 }}
              onPress={() => {
                if (!isLast) return goTo(page + 1)
                void successFeedback()
                onClose()
              }}
            />
          </HStack>
        </>
      }
    >
      <ScrollView
        ref={pager}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        style={{ flex: 1 }}
        contentContainerStyle={{ height: '100%' }}
        onLayout={({ nativeEvent: { layout } }) => setWidth(layout.width)}
        scrollEventThrottle={50}
        // The player scrolls by hand from now on, so the button's target no longer counts.
        onTouchStart={() => {
          targetPage.current = undefined
        }}
        onScroll={handleScroll}
      >
        {TOUR_PAGES.map(({ key, Page }, index) => (
          // As tall as the pager: if the page were as tall as its content, it couldn't scroll.
          <PagerPage key={key} isCurrent={index === page} style={{ width, height: '100%' }}>
            <ScrollView contentContainerStyle={{ padding: spacing.xl, gap: spacing.lg }}>
              <Page onClose={onClose} onNext={() => goTo(index + 1)} />
            </ScrollView>
          </PagerPage>
        ))}
      </ScrollView>
    </Sheet>
  )
}

function PageDots({ count, current }: { count: number; current: number }) {
  const { colors } = useTheme().theme
  return (
    <HStack aria-hidden justify="center" style={{ gap: 6, paddingBottom: spacing.sm }}>
      {Array.from({ length: count }, (_, index) => (
        <View
          key={index}
          style={{
            width: index === current ? 18 : 6,
            height: 6,
            borderRadius: 3,
            backgroundColor: index === current ? colors.primary : colors.border,
          }}
        />
      ))}
    </HStack>
  )
}
