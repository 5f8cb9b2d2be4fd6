import { Button, type ButtonVariant, ContentContainer, HStack, Text, VStack } from '@quorvex/ui'
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react'
import { useWindowDimensions } from 'react-native'
import { PageFooter } from './PageFooter'

/** The next step in a contest, such as sending the bids in the basket. */
export type PlayFooter = {
  label: string
  caption?: string
  primary: {
    title: string
    onPress: () => void
    variant?: ButtonVariant
    disabled?: boolean
    loading?: boolean
    testID?: string
  }
  secondary?: { title: string; onPress: () => void }
}

type SetFooter = (footer: PlayFooter | undefined) => void

const FooterContext = createContext<PlayFooter | undefined>(undefined)
const SetFooterContext = createContext<SetFooter>(() => undefined)

export function useCurrentFooter() {
  return useContext(FooterContext)
}

/**
 * Shows a footer below the page while the calling component is mounted. The caller doesn't
 * re-render when the footer changes.
 */
export function usePlayFooter(footer: PlayFooter | undefined) {
  const setFooter = useContext(SetFooterContext)
  useEffect(() => {
    setFooter(footer)
    return () => setFooter(undefined)
  }, [setFooter, footer])
}

export function PlayFooterProvider({ children }: { children: ReactNode }) {
  const [footer, setFooter] = useState<PlayFooter>()
  return (
    <SetFooterContext value={setFooter}>
      <FooterContext value={footer}>{children}</FooterContext>
    </SetFooterContext>
  )
}

const MIN_TEXT_WIDTH = 72

export function PlayFooterBar() {
  const footer = useCurrentFooter()
  const { fontScale } = useWindowDimensions()
  if (!footer) return null
  const { label, caption, primary, secondary } = footer
  return (
    <PageFooter>
      <ContentContainer width="wide">
        {/* On a narrow screen, the buttons wrap to a second line before they squeeze the text. */}
        <HStack gap="sm" paddingY="sm" style={{ flexWrap: 'wrap' }}>
          <VStack gap="none" style={{ flex: 1, minWidth: MIN_TEXT_WIDTH * fontScale }}>
            <Text variant="bodyMedium" numberOfLines={1}>
              {label}
            </Text>
            {caption && (
              <Text variant="caption" color="textSecondary" numberOfLines={2}>
                {caption}
              </Text>
            )}
          </VStack>
          {secondary && <Button size="sm" variant="ghost" {...secondary} />}
          <Button size="sm" variant="save" {...primary} />
        </HStack>
      </ContentContainer>
    </PageFooter>
  )
}
