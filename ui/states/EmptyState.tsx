/*
 * Fills the place of content that is absent, with an icon, a title and optional text, button and
 * link. The tone decides the icon and the look of the button, and passing `onRetry` is enough to
 * get a complete error state.
 */
import type { StyleProp, ViewStyle } from 'react-native'
import { Button } from '../controls/Button'
import { Box, VStack } from '../layout/Box'
import type { IconName } from '../pictures/Icon'
import { IconTile } from '../pictures/IconTile'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { spacing } from '../theme/tokens'

type EmptyStateTone = 'neutral' | 'error' | 'locked' | 'notFound'

type EmptyStateProps = {
  title: string
  description?: string
  icon?: IconName
  actionLabel?: string
  onAction?: () => void
  linkLabel?: string
  onLink?: () => void
  tone?: EmptyStateTone
  /** For content that couldn't be loaded: shows an error with a "Try again" button, which calls this. */
  onRetry?: () => unknown
  style?: StyleProp<ViewStyle>
}

/**
 * Used only if the caller passes no `icon`.
 */
const TONE_ICONS: Record<EmptyStateTone, IconName> = {
  neutral: 'clipboard-list',
  error: 'triangle-alert',
  locked: 'lock',
  notFound: 'search',
}

/**
 * The order of these props matters: the default of `tone` reads `onRetry`, and the default of
 * `icon` reads `tone`. A default can't read a prop that is destructured after it.
 */
export function EmptyState({
  title,
  description,
  onRetry,
  tone = onRetry ? 'error' : 'neutral',
  icon = TONE_ICONS[tone],
  actionLabel,
  onAction,
  linkLabel,
  onLink,
  style,
}: EmptyStateProps) {
  const { theme } = useTheme()
  const isError = tone === 'error'
  // `onAction` wins over `onRetry`. The wrapper keeps the press event from reaching `onRetry` and
  // drops its result.
  const act = onAction ?? (onRetry && (() => void onRetry()))
  // Without `onRetry` there is no default label, so `onAction` needs an `actionLabel` for the
  // button to appear.
  const actLabel = actionLabel ?? (onRetry && 'Try again')
  return (
    <VStack align="center" gap="sm" paddingX="xl" paddingY="2xl" style={style}>
      <Box style={{ marginBottom: spacing.xs }}>
        <IconTile
          name={icon}
          size={64}
          background={theme.colors.surfaceMuted}
          color={isError ? 'negative' : 'textTertiary'}
        />
      </Box>
      <Text variant="h3" align="center">
        {title}
      </Text>
      {description && (
        <Text color="textSecondary" align="center" style={{ maxWidth: 320 }}>
          {description}
        </Text>
      )}
      {actLabel && act && (
        <Button
          title={actLabel}
          variant={isError ? 'secondary' : 'primary'}
          leftIcon={isError ? 'refresh' : undefined}
          onPress={act}
          style={{ marginTop: spacing.sm }}
        />
      )}
      {linkLabel && onLink && (
        <Button title={linkLabel} variant="link" rightIcon="arrow-right" onPress={onLink} />
      )}
    </VStack>
  )
}
