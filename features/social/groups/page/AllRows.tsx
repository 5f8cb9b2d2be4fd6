import type { Id } from '@quorvex/api'
import { type PlayerIdentity, usePlayerNames } from '@quorvex/frame/player'
import { Divider, LongList, Sheet, spacing, Text } from '@quorvex/ui'
import { type ReactElement, useState } from 'react'
import { Pressable, useWindowDimensions, View } from 'react-native'

/** More on the page itself would bury what stands below them. */
export const ROWS_AT_ONCE = 25

type AllRowsProps<Row> = {
  title: string
  rows: Row[]
  renderRow: (row: Row, shown: ShownRow) => ReactElement
}

type ShownRow = {
  /** Absent while nobody knows the name. */
  player: PlayerIdentity | undefined
  place: number
  /** Closes the sheet that the row stands in. */
  close: () => void
}

/** Leads from the first rows of a long list of players to all of them, in a sheet of their own. */
export function AllRows<Row extends { player_id: Id }>(list: AllRowsProps<Row>) {
  const { title, rows } = list
  const [isOpen, setIsOpen] = useState(false)
  const { height } = useWindowDimensions()
  const close = () => setIsOpen(false)
  if (rows.length <= ROWS_AT_ONCE) return null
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
        // The list inside draws what fits, so it has to know how much that is.
        style={{ height: Math.round(height * 0.88) }}
      >
        <Rows {...list} close={close} />
      </Sheet>
    </>
  )
}

type RowsProps<Row> = AllRowsProps<Row> & { close: () => void }

/** Groups have thousands of members: only the rows near the screen are drawn. */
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
