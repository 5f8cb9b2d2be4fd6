/*
 * Lets a player choose which notifications arrive by push or email, set quiet hours, and see the
 * devices that receive them. The screen loads the preferences once and hands them to its sections
 * together with one shared mutation. Each section sends only the fields it changes and draws the
 * stored values, except for quiet hours, which keep unsaved text in local state. The list of
 * devices has a query of its own.
 */
import type { NotificationsV2Api } from '@quorvex/api'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { goBack } from '@quorvex/frame'
import { timeZone } from '@quorvex/frame/dates'
import { NOTIFICATION_CATEGORIES, type NotificationCategory } from '@quorvex/frame/push'
import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import {
  Badge,
  Button,
  Card,
  ContentContainer,
  Divider,
  EmptyState,
  Field,
  Fieldset,
  HStack,
  PageHeader,
  SectionHeader,
  Skeleton,
  spacing,
  Table,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { Fragment, useState } from 'react'
import { ScrollView } from 'react-native'
import { clockTime } from './clockTime'
import { PreferenceLabel, PreferenceToggle } from './PreferenceControls'
import { PushPermissionCard } from './push/PushPermissionCard'
import { useDevices, usePreferences, useUpdatePreferences } from './queries'

type Preferences = NotificationsV2Api.NotificationPreferences

export function NotificationSettingsScreen() {
  const paddingBottom = useScrollBottomPadding()
  const { isMobile } = useBreakpoint()
  // `isLoadingError` means that the first load failed. The preferences are tested before it below,
  // so a later refetch that fails leaves the settings on the screen.
  const { data: preferences, isLoadingError, refetch } = usePreferences()
  // Both sections read `isPending` from this one object, so a save in either makes the controls of
  // the other busy.
  const update = useUpdatePreferences()
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <ScrollView keyboardShouldPersistTaps="handled">
        <ContentContainer style={{ paddingBottom, gap: spacing.lg }}>
          <PageHeader
            title="Notifications"
            subtitle="Choose what reaches you, and how"
            onBack={() => goBack('/account')}
            style={{ paddingBottom: 0 }}
          />
          {preferences ? (
            <>
              <PushPermissionCard showUnsupported />
              <Categories preferences={preferences} update={update} />
              <QuietHours preferences={preferences} update={update} />
              <Devices />
              {!isMobile && (
                <Text variant="caption" color="textSecondary">
                  Your inbox keeps every notification whatever these are set to.
                </Text>
              )}
            </>
          ) : isLoadingError ? (
            <EmptyState title="Couldn't load your settings" onRetry={refetch} />
          ) : (
            <>
              <Skeleton.Box height={72} />
              <Skeleton.Box height={420} />
            </>
          )}
        </ContentContainer>
      </ScrollView>
    </AboveKeyboard>
  )
}

/** The settings are shown in the order of these keys. */
const HINTS: Record<NotificationCategory, string> = {
  'trading.fills': 'When an order finds a counterparty',
  'trading.settlement': 'Results once a game is final',
  'trading.expiry': 'When an order closes without filling',
  'trading.challenges': 'Someone offers you the other side',
  'account.money': 'Rebates, promo credit, expiries',
  'account.security': 'Verification results and account access',
  'contests.invites': 'Someone invites you to a contest',
  'contests.results': 'Where you finished, and any payout',
  'contests.activity': 'New contests, squares outbids',
  'social.mentions': 'Comments on your posts',
  'social.messages': 'New messages in your groups',
  'social.reactions': 'Reactions to what you posted',
  'social.follows': 'Someone follows you',
  marketing: 'Occasional product news. Off unless you ask.',
}

/**
 * The `channel` values are the keys in the stored matrix and are also sent in updates. `as const`
 * keeps them as literals, from which the `Channel` type is derived.
 */
const CHANNELS = [
  { channel: 'push', name: 'Push' },
  { channel: 'email', name: 'Email' },
] as const

type Channel = (typeof CHANNELS)[number]['channel']

type PreferencesProps = {
  preferences: Preferences
  /** Shared by all settings on the page, so that they are saved one at a time. */
  update: ReturnType<typeof useUpdatePreferences>
}

function Categories({ preferences, update }: PreferencesProps) {
  const { mutate, isPending } = update
  const { matrix = {}, locked = [] } = preferences
  const order = Object.keys(HINTS)
  // `map` returns a new array, so sorting it leaves the shared list of categories as it was. The
  // type of `HINTS` requires a key for each category. Without one, `indexOf` would give -1 and
  // move the row to the top.
  const rows = NOTIFICATION_CATEGORIES.map(({ id, name }) => ({
    id,
    name,
    lock: locked.find(({ category }) => category === id),
  })).sort((one, other) => order.indexOf(one.id) - order.indexOf(other.id))
  // A category or channel that is missing from the matrix is shown as off. A change sends just
  // this one cell, such as push for `trading.fills`, and not the whole matrix.
  const toggle = ({ id, name, lock }: (typeof rows)[number], channel: Channel) => (
    <PreferenceToggle
      value={matrix[id]?.[channel] ?? false}
      locked={lock !== undefined}
      label={`${name} ${channel}`}
      busy={isPending}
      onChange={enabled => mutate({ updates: [{ category: id, channel, enabled }] })}
    />
  )
  return (
    <VStack gap="sm">
      <SectionHeader
        title="What to send"
        right={
          <Text variant="caption" color="textSecondary">
            Everything is always in your inbox
          </Text>
        }
      />
      <Table
        rows={rows}
        initialRows={rows.length}
        keyExtractor={({ id }) => id}
        columns={[
          {
            key: 'name',
            label: 'Notification',
            render: ({ id, name }) => <PreferenceLabel title={name} hint={HINTS[id]} />,
          },
          ...CHANNELS.map(({ channel, name }) => ({
            key: channel,
            label: name,
            width: 72,
            align: 'right' as const,
            // A locked category keeps its toggles in the table, marked as locked. The card below
            // replaces them with "Always on" and the reason.
            render: (row: (typeof rows)[number]) => toggle(row, channel),
          })),
        ]}
        renderCard={row => (
          <Card gap="md">
            <PreferenceLabel title={row.name} hint={HINTS[row.id]} />
            {row.lock ? (
              <HStack gap="sm">
                <Badge size="sm" label="Always on" />
                <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
                  {row.lock.reason}
                </Text>
              </HStack>
            ) : (
              CHANNELS.map(({ channel, name }, index) => (
                <Fragment key={channel}>
                  {index > 0 && <Divider />}
                  <HStack justify="space-between">
                    <Text>{name}</Text>
                    {toggle(row, channel)}
                  </HStack>
                </Fragment>
              ))
            )}
          </Card>
        )}
      />
    </VStack>
  )
}

function QuietHours({ preferences, update }: PreferencesProps) {
  const { quiet_start, quiet_end, timezone } = preferences
  const { mutate, isPending, variables } = update
  const [problem, setProblem] = useState<string>()
  // Quiet hours that aren't set are null in the preferences but empty strings here, as the text
  // fields need.
  const stored = { from: quiet_start ?? '', to: quiet_end ?? '' }
  // What the player has typed but not saved yet.
  const [typed, setTyped] = useState<typeof stored>()
  // `typed` replaces both stored values at once, so each edit also copies the other field. With
  // 22:00 to 07:00 stored, typing "23:00" as the start gives `{ from: '23:00', to: '07:00' }`.
  const { from, to } = typed ?? stored

  const save = () => {
    // True if exactly one of the two is empty. Two empty fields pass, so saving them is another
    // way to remove the quiet hours.
    if ((from === '') !== (to === '')) {
      return setProblem('Set both a start and an end, or clear both')
    }
    setProblem(undefined)
    // The time zone goes along with the hours, because they mean nothing without it. The typed
    // text is dropped only on success, so a failed save leaves it in the fields to try again.
    mutate(
      {
        quiet_start: clockTime(from) || null,
        quiet_end: clockTime(to) || null,
        timezone: timeZone(),
      },
      { onSuccessAnywhere: () => setTyped(undefined) },
    )
  }
  // Empties both fields before the request is answered. This also hides the Clear button, which is
  // drawn only while one of them has text.
  const clear = () => {
    setTyped({ from: '', to: '' })
    setProblem(undefined)
    // If the request fails, the stored quiet hours still apply, so show them again.
    mutate({ quiet_start: null, quiet_end: null }, { onSettled: () => setTyped(undefined) })
  }
  const field = {
    // Enough for the longest usual input, "10:00 p.m.".
    maxLength: 10,
    keyboardType: 'numbers-and-punctuation',
    autoCapitalize: 'none',
    style: { flex: 1 },
  } as const
  // The mutation is shared, so `isPending` alone would also mark these fields as sending while a
  // category is being saved. Looking for `quiet_start` in the variables tells the two apart, and
  // works for Clear too, since `in` finds a key whose value is null. The buttons do react to any
  // pending save.
  return (
    <VStack gap="sm">
      <SectionHeader title="Quiet hours" />
      <Card gap="md">
        <Text variant="caption" color="textSecondary">
          During these hours a push arrives silently — no sound, still in your notifications.
          Account and identity alerts always come through.
        </Text>
        <Fieldset isSending={isPending && variables !== undefined && 'quiet_start' in variables}>
          <HStack gap="md" align="flex-start">
            <Field
              {...field}
              label="From"
              placeholder="22:00"
              value={from}
              onChangeText={text => setTyped({ from: text, to })}
              error={problem}
            />
            <Field
              {...field}
              label="To"
              placeholder="07:00"
              value={to}
              onChangeText={text => setTyped({ from, to: text })}
            />
          </HStack>
        </Fieldset>
        <HStack gap="sm">
          <Button
            size="sm"
            variant="save"
            title="Save quiet hours"
            loading={isPending}
            onPress={save}
          />
          {(from !== '' || to !== '') && (
            <Button
              size="sm"
              variant="secondary"
              title="Clear"
              disabled={isPending}
              onPress={clear}
            />
          )}
        </HStack>
        {timezone && (
          <Text variant="caption" color="textSecondary">
            {`Times are in ${timezone}`}
          </Text>
        )}
      </Card>
    </VStack>
  )
}

function Devices() {
  // Loading, a failed load and an empty list all give no devices here, and the section is then
  // left out without a message.
  const devices = useDevices().data?.devices ?? []
  if (devices.length === 0) return null
  // Inactive devices are still listed below but not counted: three devices with one inactive read
  // "2 receiving".
  const receiving = devices.filter(({ status }) => status === 'active').length
  return (
    <VStack gap="sm">
      <SectionHeader
        title="Devices"
        right={
          <Text variant="caption" color="textSecondary">
            {`${receiving} receiving`}
          </Text>
        }
      />
      <Card gap="md">
        {devices.map((device, index) => (
          <Fragment key={device.device_id}>
            {index > 0 && <Divider />}
            <DeviceRow device={device} />
          </Fragment>
        ))}
      </Card>
    </VStack>
  )
}

/**
 * Looked up by platform, after web push has been handled by its `kind`. Other platforms are called
 * "Device".
 */
const DEVICE_NAMES: Record<string, string> = { ios: 'iPhone or iPad', android: 'Android device' }

function DeviceRow({ device }: { device: NotificationsV2Api.NotificationDevice }) {
  const { kind, platform, status, inactive_reason } = device
  // Any status other than "active" is shown as inactive. The hint then gives the reason, or advice
  // to open the app if the reason is missing or empty.
  const isActive = status === 'active'
  return (
    <HStack gap="md">
      <PreferenceLabel
        title={kind === 'webpush' ? 'This browser' : (DEVICE_NAMES[platform] ?? 'Device')}
        hint={
          isActive
            ? 'Receiving notifications'
            : `Not receiving — ${inactive_reason || 'reconnect by opening the app on it'}`
        }
      />
      <Badge
        size="sm"
        tone={isActive ? 'positive' : 'neutral'}
        label={isActive ? 'Active' : 'Inactive'}
      />
    </HStack>
  )
}
