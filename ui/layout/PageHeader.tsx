import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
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

export function PageHeader({
  title,
  subtitle,
  eyebrow,
  actions,
  filters,
  onBack,
  style,
}: PageHeaderProps) {
  const hasRow = [title, subtitle, eyebrow, actions, onBack].some(Boolean)
  return (
    <VStack
      style={[{ paddingTop: title ? spacing.xl : spacing.lg, paddingBottom: spacing.lg }, style]}
    >
      {hasRow && (
        <HStack align="flex-end">
          {onBack && (
            <View style={!eyebrow && BESIDE_TITLE}>
              <Icon.Button
                icon="chevron-left"
                size={26}
                color="textSecondary"
                label="Back"
                reach={12}
                onPress={onBack}
              />
            </View>
          )}
          <VStack flex={1} style={{ gap: 2 }}>
            {eyebrow}
            {title && (
              <Text variant="h1" role="heading" aria-level={1}>
                {title}
              </Text>
            )}
            {subtitle && (
              <Text variant="caption" color="textSecondary">
                {subtitle}
              </Text>
            )}
          </VStack>
          {actions && <HStack gap="sm">{actions}</HStack>}
        </HStack>
      )}
      {filters}
    </VStack>
  )
}
