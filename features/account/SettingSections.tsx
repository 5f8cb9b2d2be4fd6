/*
 * Loads the stored settings and lists them in titled sections, one per group. While they load, a
 * placeholder is shown, and a failed load offers a retry. Edits go from `SettingControl` through
 * one shared mutation, which is told by ID which setting to change.
 */
import { RetryRow } from '@quorvex/frame'
import { type SettingGroup, useSaveSetting, useSettingRows } from '@quorvex/frame/player'
import { Divider, Skeleton } from '@quorvex/ui'
import { Fragment } from 'react'
import { Section } from './Section'
import { SettingControl } from './SettingControl'

/**
 * The order here is the order on the page. A setting whose group isn't listed is not shown.
 */
const GROUPS: { group: SettingGroup; title: string }[] = [
  { group: 'trading', title: 'Trading' },
  { group: 'notifications', title: 'Notifications' },
  { group: 'privacy', title: 'Privacy' },
  { group: 'other', title: 'Other' },
]

/** All settings that the service stores for the player. */
export function SettingSections() {
  const { rows, isLoading, isLoadingError, refetch } = useSettingRows()
  const { mutate } = useSaveSetting()
  if (isLoading) return <Skeleton.Box height={160} />
  if (isLoadingError) {
    return (
      <Section title="Settings">
        <RetryRow message="Couldn't load your settings." onRetry={refetch} />
      </Section>
    )
  }

  return GROUPS.map(({ group, title }) => {
    const settings = rows.filter(row => row.group === group)
    // Leaves out the title and the empty card of a group without settings.
    if (settings.length === 0) return null
    // The setting's ID as the key keeps a half-typed number with its own setting if the rows
    // change order. Dividers go between settings, so three settings get two.
    return (
      <Section key={group} title={title}>
        {settings.map((row, index) => (
          <Fragment key={row.setting_id}>
            {index > 0 && <Divider />}
            <SettingControl
              row={row}
              onSave={value => mutate({ setting_id: row.setting_id, value })}
            />
          </Fragment>
        ))}
      </Section>
    )
  })
}
