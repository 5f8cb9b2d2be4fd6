import type { ReactNode } from 'react'
import { type StyleProp, useWindowDimensions, type ViewStyle } from 'react-native'
import { UncoveredView } from '../overlays/UncoveredView'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { Title } from '../text/Title'
import { widestWord } from '../text/wordWidth'
import { spacing, typography } from '../theme/tokens'
import { HStack, VStack } from './Box'

export type PageHeaderProps = {
  title?: string
  subtitle?: string
  /** Stands above the title. */
  eyebrow?: ReactNode
  actions?: ReactNode
  /** Stands below the whole header row. */
  filters?: ReactNode
  /** Adds the back button. */
  onBack?: () => void
  style?: StyleProp<ViewStyle>
}

/** Not between the title and what stands below it. */
const BESIDE_TITLE = {
  alignSelf: 'flex-start',
  height: typography.h1.lineHeight,
  justifyContent: 'center',
} as const

const BACK_WIDTH = 26

/** The actions stand beside the title as long as they leave room for its longest word. */
const TITLE_ROOM = { flexGrow: 1, flexShrink: 1 } as const

/** Rather than send the actions below it, a title has letters this much smaller. */
const SMALLER_LETTERS = 0.75

export function PageHeader({
  title,
  subtitle,
  eyebrow,
  actions,
  filters,
  onBack,
  style,
}: PageHeaderProps) {
  const { fontScale } = useWindowDimensions()
  const hasRow = [title, subtitle, eyebrow, actions, onBack].some(Boolean)
  const longestWord = widestWord(title ?? '') * typography.h1.fontSize * fontScale
  const leastRoom = longestWord * SMALLER_LETTERS + (onBack ? BACK_WIDTH + spacing.md : 0)
  return (
    <VStack
      style={[{ paddingTop: title ? spacing.xl : spacing.lg, paddingBottom: spacing.lg }, style]}
    >
      {hasRow && (
        <HStack align="flex-end" style={{ flexWrap: 'wrap' }}>
          <HStack align="flex-end" style={[TITLE_ROOM, { flexBasis: leastRoom }]}>
            {onBack && (
              <UncoveredView style={!eyebrow && BESIDE_TITLE}>
                <Icon.Button
                  icon="chevron-left"
                  size={BACK_WIDTH}
                  color="textSecondary"
                  label="Back"
                  reach={12}
                  onPress={onBack}
                />
              </UncoveredView>
            )}
            <VStack flex={1} style={{ gap: 2 }}>
              {eyebrow}
              {title && <Title>{title}</Title>}
              {subtitle && (
                <Text variant="caption" color="textSecondary">
                  {subtitle}
                </Text>
              )}
            </VStack>
          </HStack>
          {actions && (
            <UncoveredView style={{ flexShrink: 1 }}>
              <HStack gap="sm">{actions}</HStack>
            </UncoveredView>
          )}
        </HStack>
      )}
      {filters}
    </VStack>
  )
}
