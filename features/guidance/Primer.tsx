/*
 * Renders tips inside a page, either one given tip or the best of several. Both exported
 * components put their content in an error boundary, so an error while rendering a tip is caught
 * there and does not spread to the page around it. The slot picks a tip first and then hands it to
 * the same component that draws a single one, which checks again whether the tip is visible and
 * wires up its dismissal.
 */
import { ErrorBoundary } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { Card, HStack, Icon, Text, useTheme, VStack } from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable, type StyleProp, type ViewStyle } from 'react-native'
import type { GuidanceItem } from './items'
import { useGuidanceEligibleAll, useGuidanceItem } from './useGuidanceItem'

type PrimerProps = { item: GuidanceItem; style?: StyleProp<ViewStyle> }

/** Shows a tip until the player dismisses it or has done what it explains. Visitors see none. */
export function Primer(props: PrimerProps) {
  const { authenticated } = useApi()
  // Returning here keeps Tip from mounting, so its guidance hook does not run for visitors.
  if (!authenticated) return null
  return (
    <ErrorBoundary>
      <Tip {...props} />
    </ErrorBoundary>
  )
}

function Tip({ item, style }: PrimerProps) {
  const { colors } = useTheme().theme
  const { visible, dismiss } = useGuidanceItem(item)
  if (!visible) return null
  return (
    <Card tone="sunken" style={style}>
      <HStack gap="sm" align="flex-start">
        <Icon name="info" size={16} color="textSecondary" />
        <VStack flex={1} gap="xs">
          <Text variant="bodyMedium">{item.title}</Text>
          <Text variant="caption" color="textSecondary">
            {item.body}
          </Text>
          {item.learnMore && (
            <Link
              push
              href={{ pathname: '/account/guide/[topic]', params: { topic: item.learnMore } }}
              style={{ alignSelf: 'flex-start' }}
            >
              <Text variant="caption" style={{ color: colors.link }}>
                Learn more
              </Text>
            </Link>
          )}
        </VStack>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Dismiss this tip"
          hitSlop={10}
          onPress={dismiss}
        >
          <Icon name="x" size={14} color="textTertiary" />
        </Pressable>
      </HStack>
    </Card>
  )
}

type PrimerSlotProps = { items: GuidanceItem[]; style?: StyleProp<ViewStyle> }

/** Shows only the tip with the highest priority. If several have the same, the first one. */
export function PrimerSlot(props: PrimerSlotProps) {
  return (
    <ErrorBoundary>
      <BestTip {...props} />
    </ErrorBoundary>
  )
}

function BestTip({ items, style }: PrimerSlotProps) {
  const eligible = useGuidanceEligibleAll(items)
  // The verdicts are matched to the tips by index, so filtering has to come before sorting. The
  // filter also makes a new array, which keeps the sort from reordering the caller's. With
  // priorities 80, 100 and 100, and the second not eligible, the third is chosen.
  const [best] = items
    .filter((_item, index) => eligible[index])
    .sort((a, b) => b.priority - a.priority)
  // The key remounts Tip when another tip becomes the best, so no hook state carries over.
  return best ? <Tip key={best.id} item={best} style={style} /> : null
}
