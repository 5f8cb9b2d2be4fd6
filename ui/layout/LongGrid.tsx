import type { FlashListProps } from '@shopify/flash-list'
import { type ReactElement, useState } from 'react'
import { View, type ViewStyle } from 'react-native'
import { useBreakpoint } from '../theme/breakpoints'
import { layout, type SpacingKey, spacing } from '../theme/tokens'
import { MAX_WIDTHS } from './ContentContainer'
import { LongList } from './LongList'

type LongGridProps<Row> = Pick<
  FlashListProps<unknown>,
  'refreshing' | 'onRefresh' | 'onEndReached'
> & {
  rows: Row[]
  keyOf: (row: Row) => string
  renderRow: (row: Row) => ReactElement
  /** Whether a row spans all columns, as headings do. */
  isWide?: (row: Row) => boolean
  header: ReactElement
  /** Shown instead of the rows if there are none. */
  placeholder: ReactElement | null
  footer?: ReactElement
  /** The maximum width of the page's content, as in `ContentContainer`. */
  width?: keyof typeof MAX_WIDTHS
  /** The minimum width of a column. Only a narrower window has narrower columns. */
  min?: number
  maxColumns?: number
  gap?: SpacingKey
  paddingBottom: number
}

/**
 * A page with any number of rows, in as many equal columns as fit. Only the rows near the screen are
 * rendered. A row with `flexGrow` is as high as its neighbours.
 */
export function LongGrid<Row>({
  rows,
  keyOf,
  renderRow,
  isWide = () => false,
  header,
  placeholder,
  footer,
  width = 'default',
  min = 340,
  maxColumns = 3,
  gap = 'lg',
  paddingBottom,
  ...list
}: LongGridProps<Row>) {
  const { gutter, width: windowWidth, isDesktop } = useBreakpoint()
  const [availableWidth, setAvailableWidth] = useState(
    windowWidth - (isDesktop ? layout.sidebar : 0),
  )
  const contentWidth = Math.min(availableWidth, MAX_WIDTHS[width] ?? availableWidth)
  const gapSize = spacing[gap]
  const fittingColumns = Math.floor((contentWidth - 2 * gutter + gapSize) / (min + gapSize))
  const columns = Math.max(1, Math.min(fittingColumns, maxColumns))
  // `numColumns` must never become 1: in a window that has become narrow, the list would
  // keep the row heights from the layout with several columns. So a single column consists
  // of two, and each row spans both.
  const gridColumns = Math.max(2, columns)
  // Half of the gap on each side, because the list has no option for gaps between columns.
  const sidePadding: ViewStyle = { paddingHorizontal: gapSize / 2 }

  const spansAllColumns = (row: Row | TopSpacer) => isTopSpacer(row) || isWide(row)

  return (
    <View
      style={{ flex: 1 }}
      onLayout={({ nativeEvent }) => {
        // The width is 0 while another page covers this one.
        if (nativeEvent.layout.width > 0) setAvailableWidth(nativeEvent.layout.width)
      }}
    >
      <LongList<Row | TopSpacer>
        {...list}
        data={rows.length > 0 ? [TOP_SPACER, ...rows] : []}
        keyExtractor={row => (isTopSpacer(row) ? 'top' : keyOf(row))}
        getItemType={row => (spansAllColumns(row) ? 'wide' : 'row')}
        renderItem={({ item }) =>
          isTopSpacer(item) ? (
            <View style={{ height: gapSize / 2 }} />
          ) : (
            <View style={[{ flexGrow: 1, paddingVertical: gapSize / 2 }, sidePadding]}>
              {renderRow(item)}
            </View>
          )
        }
        numColumns={gridColumns}
        overrideItemLayout={(itemLayout, row) => {
          itemLayout.span = columns === 1 || spansAllColumns(row) ? gridColumns : 1
        }}
        ListHeaderComponent={<View style={sidePadding}>{header}</View>}
        ListEmptyComponent={
          <View style={[{ paddingTop: gapSize }, sidePadding]}>{placeholder}</View>
        }
        ListFooterComponent={footer && <View style={sidePadding}>{footer}</View>}
        contentContainerStyle={{
          paddingHorizontal: (availableWidth - contentWidth) / 2 + gutter - gapSize / 2,
          paddingBottom,
        }}
        keyboardShouldPersistTaps="handled"
      />
    </View>
  )
}

/**
 * An empty row above the others. When rows are added or removed, the list scrolls to keep its
 * first visible row in place. At the top of the page, that is this empty row. So new rows appear
 * below it, where the player sees them.
 */
const TOP_SPACER = { isTop: true } as const

type TopSpacer = typeof TOP_SPACER

function isTopSpacer(row: unknown): row is TopSpacer {
  return row === TOP_SPACER
}
