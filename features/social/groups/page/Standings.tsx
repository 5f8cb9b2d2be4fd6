/*
 * Shows a group's standings as a card, or a note when they are switched off. The query's answer is
 * split into rows and a count of settled contests, and the first rows go into a table while
 * AllRows receives them all. Wide and narrow layouts share the same player cell and net figure, so
 * a player looks alike in both. The order of the rows is taken as it arrives, and places are
 * counted from it.
 */
import type { GroupStandingsRow, Id } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import { RetryRow } from '@quorvex/frame'
import { type PlayerIdentity, usePlayerNames } from '@quorvex/frame/player'
import {
  Avatar,
  Card,
  EmptyState,
  HStack,
  Icon,
  MoneyText,
  Skeleton,
  spacing,
  Table,
  type TableColumn,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import type { ReactNode } from 'react'
import { useGroupStandings } from '../queries'
import { AllRows, MAX_ROWS_ON_PAGE } from './AllRows'

/** The members' all-time standings over the group's contests, or a note that the group has none. */
export function GroupStandings({ groupId, isOn }: { groupId: Id; isOn: boolean }) {
  // Called before the early return because hooks must run in the same order on each render. It is
  // given isOn as well, so the query knows when standings are off.
  const standings = useGroupStandings(groupId, isOn)
  if (!isOn) return <StandingsOff />
  // Data is tested before errors, so a failed refetch keeps the table. The retry row appears only
  // when nothing has been loaded.
  if (standings.data) {
    // Missing fields count as no rows and no settled contests, which leads to the empty state.
    const { standings: rows = [], settled = 0 } = standings.data
    return <Standings rows={rows} settled={settled} />
  }
  return (
    <Card title="Standings">
      {standings.isLoadingError ? (
        <RetryRow message="Couldn't load the standings." onRetry={standings.refetch} />
      ) : (
        <Skeleton.List count={3} height={40} />
      )}
    </Card>
  )
}

function StandingsOff() {
  return (
    <Card tone="sunken">
      <HStack align="flex-start">
        <Icon name="info" color="textSecondary" />
        <VStack flex={1} gap="xs">
          <Text variant="bodyMedium">Standings are off for this group</Text>
          <Text variant="caption" color="textSecondary">
            Contests still run and settle as normal — this group just does not keep a running table.
          </Text>
        </VStack>
      </HStack>
    </Card>
  )
}

/** Removes the table's own border and margins, because it fills a card. */
const TABLE_IN_CARD = { marginHorizontal: -spacing.lg, borderWidth: 0, borderRadius: 0 }

type StandingsProps = { rows: GroupStandingsRow[]; settled: number }

function Standings({ rows, settled }: StandingsProps) {
  // The card-filling style is used only on wider screens. The bottom margin is removed as well
  // only when the table already holds every row; otherwise the space before AllRows stays.
  const { isMobile } = useBreakpoint()
  const first = rows.slice(0, MAX_ROWS_ON_PAGE)
  // Must stay above the return for empty rows, since it is a hook. Only the players in the table
  // are looked up here.
  const { byId } = usePlayerNames(first.map(({ player_id }) => player_id))
  if (rows.length === 0) {
    return (
      <Card title="Standings">
        <EmptyState
          icon="trophy"
          title="Nothing settled yet"
          description="Standings appear once a contest this group has run has settled. Attach a squares board or a pick'em to get started."
          style={{ paddingVertical: 0 }}
        />
      </Card>
    )
  }
  // The place is the row's index in first plus one, so the third row gets 2 + 1 = 3. indexOf
  // compares by reference, which works because the table is given first itself; a copied row would
  // give -1 and show place 0. In AllRows the place is passed in instead.
  const playerCell = (row: GroupStandingsRow) => (
    <PlayerCell place={first.indexOf(row) + 1} player={byId.get(String(row.player_id))} />
  )
  return (
    <Card
      title="Standings"
      headerRight={
        <Text variant="caption" color="textSecondary">
          {formatCount(settled, 'settled contest')}
        </Text>
      }
    >
      <Table
        columns={[{ key: 'player', label: 'Player', render: playerCell }, ...FIGURES]}
        rows={first}
        style={
          !isMobile && [
            TABLE_IN_CARD,
            first.length === rows.length && { marginBottom: -spacing.lg },
          ]
        }
        keyExtractor={({ player_id }) => String(player_id)}
        href={({ player_id }) => ({ pathname: '/player/[id]', params: { id: String(player_id) } })}
        renderCard={row => <StandingsCard row={row}>{playerCell(row)}</StandingsCard>}
      />
      <AllRows
        title="Standings"
        rows={rows}
        renderRow={(row, { player, place }) => (
          <StandingsCard row={row}>
            <PlayerCell place={place} player={player} />
          </StandingsCard>
        )}
      />
    </Card>
  )
}

/**
 * The columns after the player, which don't depend on props and so are built once. They are
 * right-aligned so that the figures line up. The table reads them while rendering, so they may be
 * declared below it.
 */
const FIGURES: TableColumn<GroupStandingsRow>[] = [
  {
    key: 'played',
    label: 'Played',
    width: 52,
    align: 'right',
    render: ({ contests }) => <Text variant="num">{contests}</Text>,
  },
  {
    key: 'wins',
    label: 'Wins',
    width: 40,
    align: 'right',
    render: ({ wins }) => <Text variant="num">{wins}</Text>,
  },
  {
    key: 'net',
    label: 'Net',
    width: 88,
    align: 'right',
    render: row => <Net row={row} size="num" />,
  },
]

/**
 * The narrow form of a row, with the same three figures as the table: 3 wins in 5 contests shows
 * the wins above "of 5" and the net. The player cell comes in as children because the callers find
 * the place and the player in different ways.
 */
function StandingsCard({ row, children }: { row: GroupStandingsRow; children: ReactNode }) {
  return (
    <HStack paddingY="xs">
      {children}
      <VStack gap="none" align="flex-end">
        <Text variant="bodyMedium">{formatCount(row.wins, 'win')}</Text>
        <HStack gap="sm">
          <Text variant="caption" color="textSecondary">{`of ${row.contests}`}</Text>
          <Net row={row} size="numSm" />
        </HStack>
      </VStack>
    </HStack>
  )
}

type PlayerCellProps = { place: number; player: PlayerIdentity | undefined }

/**
 * The minimum width of the place keeps the avatars aligned between one-digit and wider places that
 * fit in it. The name may shrink and is cut to one line, so it doesn't push the figures away.
 */
function PlayerCell({ place, player }: PlayerCellProps) {
  // Used until the player is known, so the row keeps its shape while names load.
  const name = player?.name ?? 'Player'
  return (
    <HStack flex={1} gap="sm">
      <Text variant="caption" color="textSecondary" numeric style={{ minWidth: 18 }}>
        {place}
      </Text>
      <Avatar uri={player?.avatarUrl} name={name} size={24} />
      <Text variant="bodyMedium" numberOfLines={1} style={{ flexShrink: 1 }}>
        {name}
      </Text>
    </HStack>
  )
}

/**
 * Sign and tone are set here, so the table and the cards differ only in the size of the figure.
 */
function Net({ row, size }: { row: GroupStandingsRow; size: 'num' | 'numSm' }) {
  return <MoneyText amount={row.net} size={size} tone="auto" showSign />
}
