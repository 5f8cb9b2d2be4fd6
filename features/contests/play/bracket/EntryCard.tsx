/*
 * Shows the selected bracket's figures and holds the actions on it: switching, adding, renaming
 * and withdrawing. The selection lives in the parent, which passes entry down and learns of a
 * switch through onSelect. The card itself keeps only the id of the bracket being renamed. Figures
 * also runs without an entry, while the first bracket is being created, and shows dashes for what
 * isn't known.
 */
import type {
  BracketDetail,
  BracketEntry,
  EngagementRecord,
  FeePreview,
  Id,
  MarketType,
  RoundEvent,
} from '@quorvex/api'
import { money, useWithdrawBracketEntry } from '@quorvex/exchange/engagements'
import {
  Button,
  Card,
  Countdown,
  HStack,
  SegmentedControl,
  StatRow,
  StatTile,
  spacing,
  Text,
  usePressCover,
} from '@quorvex/ui'
import { useState } from 'react'
import { EnterBracket } from './EnterBracket'
import { RenameSheet } from './RenameSheet'
import { isSameId, type Picks, pickedSideOf } from './tree'

type EntryCardProps = {
  engagement: EngagementRecord
  detail: BracketDetail
  canPlay: boolean
  entry?: BracketEntry
  /** The player's first bracket is being created. */
  isStarting: boolean
  games: RoundEvent[]
  picks: Picks
  unsavedCount: number
  /** Switches to another of the player's brackets. */
  onSelect: (entryId: string) => void
}

/** The figures of the player's bracket, and every action on it except picking. */
export function EntryCard(props: EntryCardProps) {
  const { engagement, detail, canPlay, entry, isStarting, onSelect } = props
  const { my_entries = [], picks_open: isOpen = false, picks_lock_at, fee_preview } = detail
  const withdraw = useWithdrawBracketEntry(engagement.engagement_key)
  // An id rather than a flag: the sheet is visible only while this id matches the selected
  // bracket, so selecting another one doesn't open the sheet for it.
  const [renamedId, setRenamedId] = useState<Id>()
  // With || a limit of 0 counts as 1 too, not only a missing one.
  const maxEntries = detail.max_entries_per_player || 1
  // With a limit of 2, a player who has one bracket can add another and a player who has two
  // can't. Missing picks_open counts as locked.
  const canAddEntry = canPlay && isOpen && my_entries.length < maxEntries
  // The string changes when another bracket is shown and when the add button comes or goes, for
  // example from "5 true" to "6 false". Both can shift the buttons in the row below.
  const { cover, pressCover } = usePressCover(`${entry?.entry_id} ${canAddEntry}`)
  // Brackets without a name are numbered by position, so withdrawing the first turns "Bracket 2"
  // into "Bracket 1". The row of buttons is hidden with display "none" instead of being left out,
  // which keeps EnterBracket mounted along with any payment in progress.
  return (
    // "Withdraw" moves when a bracket is added, and belongs to the next one when this one is withdrawn.
    <Card gap="md" onLayout={cover}>
      {entry && my_entries.length > 1 && (
        <SegmentedControl
          options={my_entries.map(({ entry_id, entry_detail }, index) => ({
            value: String(entry_id),
            label: entry_detail?.entry_name || `Bracket ${index + 1}`,
          }))}
          value={String(entry.entry_id)}
          onChange={onSelect}
        />
      )}
      {entry || isStarting ? (
        <Figures {...props} />
      ) : (
        <Text color="textSecondary">You don't have a bracket in this contest yet.</Text>
      )}
      <Text variant="caption" color="textSecondary">
        {isOpen
          ? 'Pick a winner in each game — they advance into the next round automatically.'
          : 'Picks are locked. Games are scored as the organizer marks each winner.'}
      </Text>
      {isOpen && picks_lock_at && (
        <Countdown variant="numSm" prefix="Locks in" to={picks_lock_at} expiredLabel="Locked" />
      )}
      <Payout preview={fee_preview} marketType={engagement.market_type} />
      <HStack
        gap="sm"
        style={[{ flexWrap: 'wrap' }, !canAddEntry && !entry && { display: 'none' }]}
      >
        <EnterBracket
          engagement={engagement}
          canAdd={canAddEntry}
          isFirst={my_entries.length === 0}
        />
        {entry && (
          <HStack gap="none" style={{ marginLeft: canAddEntry ? -spacing.sm : -spacing.lg }}>
            <Button
              title="Rename"
              variant="ghost"
              onPress={() => setRenamedId(entry.entry_id)}
              testID="bracket-rename"
            />
            {isOpen && engagement.status === 'open' && (
              <Button
                // Another bracket gets another button, so that the keyboard's focus doesn't stay on it.
                key={entry.entry_id}
                title="Withdraw"
                variant="ghost"
                loading={withdraw.isPending}
                onPress={() => withdraw.mutate({ entry_id: entry.entry_id })}
              />
            )}
          </HStack>
        )}
      </HStack>
      {entry && (
        <RenameSheet
          key={entry.entry_id}
          entry={entry}
          visible={isSameId(renamedId, entry.entry_id)}
          onClose={() => setRenamedId(undefined)}
        />
      )}
      {pressCover}
    </Card>
  )
}

function Figures(props: EntryCardProps) {
  const { engagement, detail, entry, games, picks, unsavedCount } = props
  // Where the standings have a row for this bracket, its points go before those stored on the
  // entry.
  const row = detail.standings?.find(({ entry_id }) => isSameId(entry_id, entry?.entry_id))
  // Games marked no_pick count on neither side of the fraction: of 7 games with one such game, 5
  // picks read "5 / 6".
  const pickable = games.filter(({ no_pick }) => !no_pick)
  const picked = pickable.filter(game => pickedSideOf(picks, game))
  // A blank hint reserves the line, so that the first pick doesn't push the bracket below down.
  const blankHint = detail.picks_open ? '\u00a0' : undefined
  // The last resort for a missing figure: 0 for a bracket that exists, a dash when there is none
  // yet. The ?? chains reach it only past null or undefined, so a real score of 0 is kept.
  const unknown = entry ? 0 : '—'
  return (
    <StatRow>
      <StatTile
        label="Picked"
        value={`${picked.length} / ${pickable.length}`}
        tone={unsavedCount > 0 ? 'negative' : 'neutral'}
        hint={unsavedCount > 0 ? `${unsavedCount} unsaved` : blankHint}
      />
      <StatTile label="Points" value={row?.points ?? entry?.score ?? unknown} />
      <StatTile
        label="Possible"
        value={row?.possible_points ?? entry?.entry_detail?.possible_points ?? unknown}
        hint="if everything left goes your way"
      />
      {entry?.place ? (
        <StatTile label="Place" value={`#${entry.place}`} />
      ) : (
        <StatTile
          label="Won"
          value={entry ? money(entry.winnings ?? 0, engagement.market_type) : unknown}
        />
      )}
    </StatRow>
  )
}

function Payout({ preview, marketType }: { preview?: FeePreview; marketType?: MarketType }) {
  // Nothing is calculated here: payout and pot are shown as the preview gives them. With a fee_pct
  // of 10, a payout of 90 and a pot of 100, the line reads "Pays $90.00 of a $100.00 pot after
  // fees." Without a preview or a fee, it is left out.
  const { fee_pct = 0, payout = 0, pot = 0 } = preview ?? {}
  if (fee_pct <= 0) return null
  return (
    <Text variant="caption" color="textSecondary">
      {`Pays ${money(payout, marketType)} of a ${money(pot, marketType)} pot after fees.`}
    </Text>
  )
}
