/*
 * Renders the same rows either as cards, on mobile or with `asCards`, or as lines under a header.
 * Both layouts start with the first `initialRows` rows and share the state that reveals the
 * others. In the line layout, the header and each row get their cell styles from one function,
 * which keeps the columns aligned without measuring the content.
 */
import { PressArea } from '@quorvex/platform/PressArea'
import type { Href } from 'expo-router'
import { type ReactElement, type ReactNode, useState } from 'react'
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import { HStack, VStack } from '../layout/Box'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useBreakpoint } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import { radius, spacing } from '../theme/tokens'

export type TableColumn<Row> = {
  key: string
  label: string
  /** The width at the default font size. It grows with the font. */
  width?: number
  /** The column's share of the width that remains beside the columns with a fixed `width`. 1 by default. */
  flex?: number
  align?: 'left' | 'right'
  render: (row: Row) => ReactElement
}

type TableProps<Row> = {
  columns: TableColumn<Row>[]
  rows: Row[]
  /**
   * Must be unique among the rows, because React uses it to match them between renders.
   */
  keyExtractor: (row: Row) => string
  /** Renders a row on phones, where each row is a card. */
  renderCard: (row: Row) => ReactElement
  /** Shows cards in wider windows, too. For tables that have no more space there than on a phone. */
  asCards?: boolean
  /**
   * Used only in the line layout, like `href` and `chevron`. A card has to handle presses in
   * `renderCard`.
   */
  onRowPress?: (row: Row) => void
  /** The route that a press opens if there is no `onRowPress`. */
  href?: (row: Row) => Href | undefined
  chevron?: boolean
  /**
   * A table with exactly this many rows shows them all and gets no link.
   */
  initialRows?: number
  style?: StyleProp<ViewStyle>
  testID?: string
}

export function Table<Row>({
  columns,
  rows,
  keyExtractor,
  renderCard,
  asCards = false,
  onRowPress,
  href,
  chevron = false,
  initialRows = 25,
  style,
  testID,
}: TableProps<Row>) {
  const { theme, isDark } = useTheme()
  const { isMobile } = useBreakpoint()
  const { fontScale } = useWindowDimensions()
  // Nothing sets this back to false, so the table stays expanded until it is unmounted, even if
  // `rows` changes.
  const [showsAll, setShowsAll] = useState(false)
  const visibleRows = showsAll ? rows : rows.slice(0, initialRows)
  // With 30 rows and a limit of 25, 25 < 30 gives the link "Show all 30". After the press the
  // lengths are equal and this is false, which renders nothing.
  const showAll = visibleRows.length < rows.length && (
    <ShowAllLink count={rows.length} onPress={() => setShowsAll(true)} />
  )

  if (isMobile || asCards) {
    return (
      <VStack style={style} testID={testID}>
        {visibleRows.map(row => (
          <View key={keyExtractor(row)}>{renderCard(row)}</View>
        ))}
        {showAll}
      </VStack>
    )
  }

  const { colors } = theme
  return (
    <View
      testID={testID}
      style={[
        styles.table,
        { backgroundColor: colors.surface, borderColor: colors.border },
        { borderWidth: isDark ? 0 : 1 },
        style,
      ]}
    >
      <HStack gap="lg" paddingX="lg" paddingY="sm" background="surfaceMuted">
        {columns.map(column => (
          <View key={column.key} style={cellLook(column, fontScale)}>
            <Text variant="label" color="textSecondary" numberOfLines={1}>
              {column.label}
            </Text>
          </View>
        ))}
        {chevron && <View style={{ width: CHEVRON_SIZE }} />}
      </HStack>
      {visibleRows.map((row, index) => (
        <TableRow
          key={keyExtractor(row)}
          isFirst={index === 0}
          href={href?.(row)}
          onPress={onRowPress && (() => onRowPress(row))}
        >
          {columns.map(column => (
            <View key={column.key} style={cellLook(column, fontScale)}>
              {column.render(row)}
            </View>
          ))}
          {chevron && <Icon name="chevron-right" size={CHEVRON_SIZE} color="textTertiary" />}
        </TableRow>
      ))}
      {showAll}
    </View>
  )
}

/**
 * The header has an empty view of this width in place of the icon. Without it, its flexible
 * columns would be wider than those of the rows.
 */
const CHEVRON_SIZE = 16

/** Returns the style for both the header and the cells of a column, so that they are aligned. */
function cellLook<Row>({ width, flex = 1, align }: TableColumn<Row>, fontScale: number): ViewStyle {
  // A `width` of 100 becomes 150 at a font scale of 1.5. A column without `width` uses `flex`, and
  // `minWidth` 0 lets it become narrower than its content.
  return {
    ...(width === undefined ? { flex } : { width: width * fontScale }),
    minWidth: 0,
    alignItems: align === 'right' ? 'flex-end' : 'flex-start',
  }
}

type TableRowProps = {
  isFirst: boolean
  /**
   * Decided for each row: if the table's `href` returns undefined for one row and there is no
   * `onPress`, only that row can't be pressed.
   */
  href: Href | undefined
  onPress: (() => void) | undefined
  children: ReactNode
}

function TableRow({ isFirst, href, onPress, children }: TableRowProps) {
  const { colors } = useTheme().theme
  // The line between two rows is the top border of the lower one, so the first row has none below
  // the header.
  const look = [styles.line, !isFirst && { borderTopWidth: 1, borderColor: colors.border }]
  if (!onPress && href === undefined) return <View style={look}>{children}</View>
  return (
    <PressArea
      href={href}
      onPress={onPress}
      style={({ pressed }) => [look, pressed && { backgroundColor: colors.surfaceMuted }]}
    >
      {children}
    </PressArea>
  )
}

type ShowAllLinkProps = { count: number; onPress: () => void }

/**
 * `count` is the total number of rows, not the number that is still hidden.
 */
function ShowAllLink({ count, onPress }: ShowAllLinkProps) {
  return (
    <Pressable role="button" onPress={onPress} style={{ paddingVertical: spacing.md }}>
      <Text variant="bodyMedium" color="link" align="center">
        {`Show all ${count}`}
      </Text>
    </Pressable>
  )
}

/**
 * `overflow` clips the backgrounds of the header and of a pressed row to the rounded corners. The
 * gap and horizontal padding of `line` have to match the "lg" values of the header, or the columns
 * shift against their labels.
 */
const styles = StyleSheet.create({
  table: { borderRadius: radius.lg, overflow: 'hidden' },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    minHeight: 52,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
  },
})
