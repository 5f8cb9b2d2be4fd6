/*
 * Lets the viewer find one player by typing and reports the tapped one through `onPick`. The text
 * drives the suggestions first, and the directory of all players only once those come back empty.
 * Both answers are turned into the same `Person` shape, so one list and one row component serve
 * them. The text and the filter live in the picker; the filter works on loaded suggestions and
 * starts no request.
 */
import { SearchField } from '@quorvex/frame'
import {
  Avatar,
  Chip,
  Divider,
  EmptyState,
  HScroller,
  HStack,
  Skeleton,
  Text,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { FlatList, Pressable } from 'react-native'
import { usePlayerDirectorySearch, useSuggestedPeople } from '../../groups/queries'
import { type Person, personOf, type Reason, reasonText, strangerOf } from './people'

type Filter = 'all' | Reason

const FILTERS: { key: Filter; label: string }[] = [
  { key: 'all', label: 'All' },
  { key: 'follow', label: 'Following' },
  { key: 'group', label: 'Groups' },
  { key: 'interacted', label: 'Talked to' },
]

/**
 * Compared with the trimmed text: " a " counts as one character and doesn't start a directory
 * search, "al" does.
 */
const MIN_SEARCH_LENGTH = 2

/** Searches for a player among those that the viewer knows. If nobody matches, searches among all players. */
export function PlayerPicker({ onPick }: { onPick: (person: Person) => void }) {
  const [text, setText] = useState('')
  const [filter, setFilter] = useState<Filter>('all')
  const suggestions = useSuggestedPeople(text)
  const known = (suggestions.data ?? []).map(personOf)

  // Waits for the suggestions, so that strangers don't flash up before known people. It looks at
  // `known` before the filter is applied: a filter that hides everybody doesn't start a directory
  // search. Suggestions that failed to load also leave `known` empty, and then the directory is
  // searched as well.
  const searchesDirectory =
    !suggestions.isLoading && known.length === 0 && text.trim().length >= MIN_SEARCH_LENGTH
  const directory = usePlayerDirectorySearch(text, searchesDirectory)
  // Ignores whatever the directory query still holds once its search is off, since strangers would
  // otherwise take the place of known people below.
  const strangers = searchesDirectory ? (directory.data ?? []).map(strangerOf) : []
  // `isLoadingError` means that there is no earlier data to show. If both queries failed, the
  // suggestions come first and are the ones that a retry loads.
  const failed = [suggestions, directory].find(({ isLoadingError }) => isLoadingError)
  // Strangers skip the filter. Their reason is "directory", which no chip offers, so a filter
  // still set to "group" would hide them all, and the chips are not on the page then to change it.
  const people =
    strangers.length > 0
      ? strangers
      : known.filter(({ reason }) => filter === 'all' || reason === filter)

  // The order of the cases matters. While the directory loads, an empty list is shown, so that
  // "Nobody here matches that" doesn't appear too early. A failure counts only when there is
  // nobody to list.
  return (
    <VStack flex={1}>
      <SearchField label="Search people" value={text} onChange={setText} />
      {known.length > 0 && <Filters known={known} filter={filter} onFilter={setFilter} />}
      {suggestions.isLoading ? (
        <VStack gap="sm">
          <Skeleton.Box height={44} />
          <Skeleton.Box height={44} />
          <Skeleton.Box height={44} />
        </VStack>
      ) : people.length > 0 || directory.isLoading ? (
        <FlatList
          data={people}
          keyExtractor={({ playerId }) => playerId}
          renderItem={({ item }) => <PersonRow person={item} onPress={() => onPick(item)} />}
          ItemSeparatorComponent={Divider}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
          style={{ flex: 1 }}
        />
      ) : failed ? (
        <EmptyState title="Couldn't search" onRetry={failed.refetch} />
      ) : text ? (
        <EmptyState
          icon="users"
          title="Nobody here matches that"
          description="This searches people you follow, share a group with, or have talked to. Share an invite link to reach anyone else."
        />
      ) : (
        <EmptyState
          icon="users"
          title="No suggestions yet"
          description="Follow a few people or join a group, and they will show up here."
        />
      )}
    </VStack>
  )
}

type FiltersProps = { known: Person[]; filter: Filter; onFilter: (filter: Filter) => void }

function Filters({ known, filter, onFilter }: FiltersProps) {
  return (
    <HScroller>
      <HStack gap="sm">
        {FILTERS.map(({ key, label }) => {
          // Counted over all known people and not over the filtered ones, so the numbers stay the
          // same when a chip is pressed. Three followed and one from a group give "All",
          // "Following 3" and "Groups 1", without "Talked to".
          const count = known.filter(({ reason }) => reason === key).length
          if (key !== 'all' && count === 0) return null
          return (
            <Chip
              key={key}
              testID={`people-filter-${key}`}
              label={key === 'all' ? label : `${label} ${count}`}
              selected={filter === key}
              onPress={() => onFilter(key)}
            />
          )
        })}
      </HStack>
    </HScroller>
  )
}

type PersonRowProps = { person: Person; onPress: () => void }

function PersonRow({ person: { name, avatarUrl, reason }, onPress }: PersonRowProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${name}, ${reasonText(reason)}`}
      onPress={onPress}
      style={{ minHeight: 52, justifyContent: 'center' }}
    >
      <HStack gap="sm">
        <Avatar name={name} uri={avatarUrl} size={32} />
        <VStack gap="none" flex={1}>
          <Text variant="bodyMedium" numberOfLines={1}>
            {name}
          </Text>
          <Text variant="caption" color="textSecondary" numberOfLines={1}>
            {reasonText(reason)}
          </Text>
        </VStack>
      </HStack>
    </Pressable>
  )
}
