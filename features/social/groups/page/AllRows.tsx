import type { Id } from '@quorvex/api'
import { type PlayerIdentity, usePlayerNames } from '@quorvex/frame/player'
import { Divider, LongList, Sheet, spacing, Text } from '@quorvex/ui'
import { type ReactElement, useState } from 'react'
import { Pressable, useWindowDimensions, View } from 'react-native'

/** How many rows the page itself shows. More would push the cards below too far down. */
export const MAX_ROWS_ON_PAGE = 25

type AllRowsProps<Row> = {
  title: string
  rows: Row[]
  renderRow: (row: Row, shown: ShownRow) => ReactElement
}

type ShownRow = {
  /** Undefined while the name is unknown. */
  player: PlayerIdentity | undefined
  place: number
  /** Closes the sheet that contains the row. */
  close: () => void
}

/** A button below the first rows of a long list of players, which opens the whole list in a sheet. */
export function AllRows<Row extends { player_id: Id }>(list: AllRowsProps<Row>) {
  const { title, rows } = list
  const [isOpen, setIsOpen] = useState(false)
  const { height } = useWindowDimensions()
  const close = () => setIsOpen(false)
  if (rows.length <= MAX_ROWS_ON_PAGE) return null
  return (
    <>
      <Pressable
        role="button"
        onPress={() => setIsOpen(true)}
        style={{ paddingVertical: spacing.md }}
      >
        <Text variant="bodyMedium" color="link" align="center">
          {`Show all ${rows.length}`}
        </Text>
      </Pressable>
      <Sheet
        visible={isOpen}
        onClose={close}
        title={title}
        size="tall"
        scrollable={false}
        // The virtualised list inside needs a fixed height to know which rows to render.
        style={{ height: Math.round(height * 0.88) }}
      >
        <Rows {...list} close={close} />
      </Sheet>
    </>
  )
}

type RowsProps<Row> = AllRowsProps<Row> & { close: () => void }

/** Groups may have thousands of members, so only the rows near the screen are rendered. */
function Rows<Row extends { player_id: Id }>({ rows, renderRow, close }: RowsProps<Row>) {
  const { byId } = usePlayerNames(rows.map(({ player_id }) => player_id))
  return (
    <View style={{ flex: 1 }}>
      <LongList
        data={rows}
        keyExtractor={({ player_id }) => String(player_id)}
        renderItem={({ item, index }) =>
          renderRow(item, { player: byId.get(String(item.player_id)), place: index + 1, close })
        }
        extraData={byId}
        ItemSeparatorComponent={Divider}
        contentContainerStyle={{ paddingHorizontal: spacing.lg, paddingBottom: spacing.xl }}
      />
    </View>
  )
}
