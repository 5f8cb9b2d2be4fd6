import { Chip, HScroller } from '@quorvex/ui'
import type { TeamFilterGroup, TeamFilterOptions, TeamFilterValue } from './teamFilters'

type TeamFilterProps = {
  options: TeamFilterOptions
  value: TeamFilterValue
  onChange: (value: TeamFilterValue) => void
}

/** Narrows a day's games to a division, a conference or the ranked teams. */
export function TeamFilter({ options, value, onChange }: TeamFilterProps) {
  const { groups, hasRanked } = options
  const chosen = groups.find(group => group.value === value.group)
  if (!hasRanked && groups.length === 0) return null

  return (
    // Selecting a group changes the chips. The new key remounts the strip, scrolled to its start.
    <HScroller key={chosen?.value ?? 'all'} page={260} testID="team-filter">
      {hasRanked && (
        <Chip
          label="Ranked"
          leftIcon="trophy"
          selected={value.rankedOnly}
          onPress={() => onChange({ ...value, rankedOnly: !value.rankedOnly })}
        />
      )}
      {visibleGroups(chosen, groups).map(group => {
        const selected = group === chosen
        return (
          <Chip
            key={group.value}
            label={selected ? group.label : `${group.label} (${group.count})`}
            leftIcon={group.kind === 'division' ? 'layout-grid' : undefined}
            selected={selected}
            onPress={() => onChange({ ...value, group: selected ? undefined : group.value })}
          />
        )
      })}
    </HScroller>
  )
}

/** Returns all groups, or the selected one with its conferences or its division. */
function visibleGroups(chosen: TeamFilterGroup | undefined, groups: TeamFilterGroup[]) {
  if (!chosen) return groups
  if (chosen.kind === 'conference') {
    const division = groups.find(
      ({ kind, label }) => kind === 'division' && label === chosen.parent,
    )
    return division ? [division, chosen] : [chosen]
  }
  const conferences = groups.filter(({ parent }) => parent === chosen.label)
  return conferences.length > 1 ? [chosen, ...conferences] : [chosen]
}
