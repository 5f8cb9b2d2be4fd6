import { useFloatingBars } from '@quorvex/exchange/slip'
import { Button, type ButtonVariant, HStack, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { createContext, type ReactNode, useContext, useState } from 'react'

/** The one thing to do next in a contest, such as sending the bids in a basket. */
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

export function usePlayFooter() {
  return useContext(FooterContext)
}

/** Whoever only sets the footer is not redrawn when it changes. Clear it when you leave. */
export function useSetPlayFooter() {
  return useContext(SetFooterContext)
}

export function PlayFooterProvider({ children }: { children: ReactNode }) {
  const [footer, setFooter] = useState<PlayFooter>()
  return (
    <SetFooterContext value={setFooter}>
      <FooterContext value={footer}>{children}</FooterContext>
    </SetFooterContext>
  )
}

/** Stands below the scrolling page. */
export function PlayFooterBar() {
  const footer = usePlayFooter()
  const floating = useFloatingBars()
  const { colors } = useTheme().theme
  if (!footer) return null
  const { label, caption, primary, secondary } = footer
  return (
    <HStack
      gap="sm"
      paddingX="lg"
      background="surface"
      style={{
        paddingTop: spacing.sm,
        paddingBottom: spacing.sm + floating,
        borderTopWidth: 1,
        borderColor: colors.border,
      }}
    >
      <VStack gap="none" style={{ flex: 1 }}>
        <Text variant="bodyMedium" numberOfLines={1}>
          {label}
        </Text>
        {caption && (
          <Text variant="caption" color="textTertiary" numberOfLines={2}>
            {caption}
          </Text>
        )}
      </VStack>
      {secondary && <Button size="sm" variant="ghost" {...secondary} />}
      <Button size="sm" variant="save" {...primary} />
    </HStack>
  )
}
