import type { ReactNode } from 'react'
import { type StyleProp, useWindowDimensions, type ViewStyle } from 'react-native'
import { UncoveredView } from '../overlays/UncoveredView'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { Title } from '../text/Title'
import { widestWordWidth } from '../text/wordWidth'
import { spacing, typography } from '../theme/tokens'
import { HStack, VStack } from './Box'

export type PageHeaderProps = {
  title?: string
  subtitle?: string
  /** Shown above the title. */
  eyebrow?: ReactNode
  actions?: ReactNode
  /** Shown below the whole header row. */
  filters?: ReactNode
  /** Adds the back button. */
  onBack?: () => void
  style?: StyleProp<ViewStyle>
}

/** Aligns the back button with the first line of the title, not with the middle of the title and subtitle. */
const BACK_BUTTON_STYLE = {
  alignSelf: 'flex-start',
  height: typography.h1.lineHeight,
  justifyContent: 'center',
} as const

const BACK_WIDTH = 26

/**
 * The actions stay beside the title if they leave enough space for its longest word. Otherwise they wrap to
 * the next line.
 */
const TITLE_STYLE = { flexGrow: 1, flexShrink: 1 } as const

/** The title's font may shrink to this share of its size before the actions wrap. */
const MIN_FONT_SHARE = 0.75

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
  const longestWordWidth = widestWordWidth(title ?? '') * typography.h1.fontSize * fontScale
  const minTitleWidth = longestWordWidth * MIN_FONT_SHARE + (onBack ? BACK_WIDTH + spacing.md : 0)
  return (
    <VStack
      style={[{ paddingTop: title ? spacing.xl : spacing.lg, paddingBottom: spacing.lg }, style]}
    >
      {hasRow && (
        <HStack align="flex-end" style={{ flexWrap: 'wrap' }}>
          <HStack align="flex-end" style={[TITLE_STYLE, { flexBasis: minTitleWidth }]}>
            {onBack && (
              <UncoveredView style={!eyebrow && BACK_BUTTON_STYLE}>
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
