/*
 * Lets the player decide who sees their trades, whether contests show their name, and which groups
 * they share with. The three sections are independent: each loads its own data, shows its own
 * placeholder and retry row, and saves a choice as soon as it is pressed, so there is no save
 * button. The stored values can be missing or use an older name, so each section first turns them
 * into a definite state to display.
 */
import {
  PRIVACY_TYPES,
  resolvePrivacy,
  useContestPrivacy,
  useSetContestPrivacy,
} from '@quorvex/exchange/engagements'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { useShareWithGroup, useSharingGroups } from '@quorvex/features/social'
import { DoneButton, RetryRow } from '@quorvex/frame'
import { useSaveSetting, useSettingRows } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Chip,
  ContentContainer,
  Divider,
  HStack,
  Icon,
  Skeleton,
  spacing,
  Text,
  VStack,
} from '@quorvex/ui'
import { Fragment } from 'react'
import { Pressable, ScrollView, View } from 'react-native'
import { Note, Section } from './Section'

export function PrivacyScreen() {
  // The three sections with queries are mounted only once the API is ready, so their hooks don't
  // run before that. The section about blocking is plain text and doesn't have to wait.
  const { ready } = useApi()
  const paddingBottom = useScrollBottomPadding()
  return (
    <ScrollView>
      <ContentContainer style={{ paddingTop: spacing.xl, paddingBottom }}>
        <VStack gap="xl">
          <HStack justify="space-between">
            <Text variant="h1" role="heading" aria-level={1}>
              Privacy
            </Text>
            <DoneButton home="/account" />
          </HStack>
          {ready ? (
            <>
              <TradeVisibility />
              <ContestPrivacySection />
              <GroupSharing />
            </>
          ) : (
            <Skeleton.List count={3} height={220} />
          )}
          <Section title="Blocked">
            <Note text="Blocked people cannot see your trades, your profile or your comments, and you cannot see theirs. Block someone from their profile." />
          </Section>
        </VStack>
      </ContentContainer>
    </ScrollView>
  )
}

/**
 * The options in the order in which they are shown. `value` is compared with the stored setting
 * and also saved, so it can't be reworded like the title and text. The older name "friends" is
 * left out on purpose, because `TradeVisibility` translates it in both directions.
 */
const VISIBILITY = [
  {
    value: 'public',
    title: 'Everyone',
    text: 'Anyone on Quorvex can see the games you traded, at what price and for how much — and your record, which is computed from settled positions.',
  },
  {
    value: 'followers',
    title: 'Followers',
    text: 'People who follow you see what you traded and your record. Nobody else does.',
  },
  {
    value: 'private',
    title: 'Nobody',
    text: 'Your trades do not appear for anyone, and your profile shows no record. Groups you have shared with, below, still see them.',
  },
]

/** Cancels the outer padding of the first and the last row, because the card has its own. */
const ROW_LIST_STYLE = { marginVertical: -spacing.md }

/**
 * Presents one row of the player's general settings as a group of radio buttons. The selection is
 * derived from that row on each render and not kept in local state, so it changes when the row
 * does.
 */
function TradeVisibility() {
  const { rows, isLoading, isLoadingError, refetch } = useSettingRows()
  const { mutate } = useSaveSetting()
  // If there is no such row, "followers" is shown as selected.
  const row = rows.find(({ name }) => name === 'share_orders')
  // "friends" is an older name of the option "followers".
  const selected = !row || row.value === 'friends' ? 'followers' : row.value
  // Without the row there is no `setting_id` to save under, so a press does nothing.
  const choose = (value: string) => {
    if (!row) return
    // Saves the name that this row accepts. If its options are "public", "friends" and "private",
    // pressing "Followers" saves "friends", which is then read back as "followers". If the options
    // don't include "friends", the value is saved as it is.
    const usesOlderName = value === 'followers' && row.options.includes('friends')
    mutate({ setting_id: row.setting_id, value: usesOlderName ? 'friends' : value })
  }
  return (
    <VStack gap="sm">
      <Section title="Who can see your trades">
        {isLoading ? (
          <Skeleton.Box height={220} />
        ) : isLoadingError ? (
          <RetryRow message="Couldn't load your choice." onRetry={refetch} />
        ) : (
          <View role="radiogroup" aria-label="Who can see your trades" style={ROW_LIST_STYLE}>
            {VISIBILITY.map(({ value, title, text }, index) => (
              <Fragment key={value}>
                {index > 0 && <Divider />}
                <Pressable
                  role="radio"
                  aria-checked={value === selected}
                  aria-label={title}
                  style={{ paddingVertical: spacing.md }}
                  onPress={() => choose(value)}
                >
                  <HStack gap="md">
                    <VStack flex={1} gap="xs">
                      <Text variant="bodyMedium">{title}</Text>
                      <Note text={text} />
                    </VStack>
                    <Icon
                      name="circle-check"
                      size={20}
                      color={value === selected ? 'primary' : 'borderStrong'}
                    />
                  </HStack>
                </Pressable>
              </Fragment>
            ))}
          </View>
        )}
      </Section>
      <Note text="Hidden trades still count toward your record." />
      <Note text="You can also hide a single trade, without changing this setting — open the trade from your portfolio." />
    </VStack>
  )
}

/**
 * Renders one row for each entry of `PRIVACY_TYPES`, and as many placeholders while loading.
 * `resolvePrivacy` turns the loaded rules into a definite answer for a type, so the rows don't
 * deal with the rules themselves.
 */
function ContestPrivacySection() {
  const rules = useContestPrivacy()
  return (
    <Section title="Contests">
      {rules.isLoading && <Skeleton.List count={PRIVACY_TYPES.length} height={91} />}
      {rules.isLoadingError && (
        <RetryRow message="Couldn't load your choices." onRetry={rules.refetch} />
      )}
      {!rules.isLoading &&
        !rules.isLoadingError &&
        PRIVACY_TYPES.map(({ type, label, hint }) => (
          <ContestPrivacy
            key={type}
            type={type}
            label={label}
            hint={hint}
            isAnonymous={resolvePrivacy(rules.data, type).anonymous}
          />
        ))}
      <Note text="Anonymous hides your name from other entrants — you appear as “Anonymous”, and a different one in every contest. It does not hide you from the organiser, and it does not make a contest private. You can change this inside any single contest without changing the rest." />
    </Section>
  )
}

/**
 * Derived from the entries of `PRIVACY_TYPES`, so the props follow when the shape of an entry
 * changes.
 */
type ContestPrivacyProps = (typeof PRIVACY_TYPES)[number] & { isAnonymous: boolean }

function ContestPrivacy({ type, label, hint, isAnonymous }: ContestPrivacyProps) {
  // Each row calls this hook for its own type, so a choice in one row isn't taken for a choice in
  // another.
  const { mutate, chosen } = useSetContestPrivacy(type)
  // The player's own choice wins over the loaded rule. `??` keeps a choice of false: if the rule
  // says anonymous and the player pressed "Named", the result is false, where `||` would turn it
  // back to true.
  const isHidden = chosen?.anonymous ?? isAnonymous
  // The chips pass the state they stand for instead of flipping the current one, so pressing the
  // same chip twice asks for the same result.
  const choose = (anonymous: boolean) => mutate({ engagement_type: type, anonymous })
  return (
    <VStack gap="sm">
      <VStack gap="none">
        <Text variant="bodyMedium">{label}</Text>
        <Note text={hint} />
      </VStack>
      <HStack role="group" aria-label={label} gap="sm">
        <Chip
          label="Named"
          selected={!isHidden}
          testID={`privacy-${type}-named`}
          onPress={() => choose(false)}
        />
        <Chip
          label="Anonymous"
          selected={isHidden}
          testID={`privacy-${type}-anon`}
          onPress={() => choose(true)}
        />
      </HStack>
    </VStack>
  )
}

/**
 * Loading, failure and an empty list are told apart, so the player isn't told that they have no
 * groups while that is still unknown. Sharing counts as on only if `share_activity` is exactly
 * true. If it is missing, the chip says "Not sharing", and a press asks to turn sharing on.
 */
function GroupSharing() {
  const groups = useSharingGroups()
  const { mutate } = useShareWithGroup()
  return (
    <Section title="Groups">
      <Note text="Members of these groups can see your trades even if you chose Followers or Nobody above." />
      {groups.isLoading && <Skeleton.Box height={56} />}
      {groups.isLoadingError && (
        <RetryRow message="Couldn't load your groups." onRetry={groups.refetch} />
      )}
      {!groups.isLoading && !groups.isLoadingError && !groups.data?.length && (
        <Text color="textSecondary">You are not in any groups yet.</Text>
      )}
      {groups.data?.map(({ group_id, name, member_count, share_activity }) => (
        <Group
          key={group_id}
          name={name}
          members={member_count ?? 0}
          shares={share_activity === true}
          onToggle={() => mutate({ group_id, shares: share_activity !== true })}
        />
      ))}
    </Section>
  )
}

type GroupProps = { name: string; members: number; shares: boolean; onToggle: () => void }

/**
 * Keeps no state of its own: the chip shows what the list says, and a press is passed up to
 * `GroupSharing`. The count reads "1 member", but "0 members" and "2 members".
 */
function Group({ name, members, shares, onToggle }: GroupProps) {
  return (
    <HStack role="group" aria-label={name} gap="md">
      <VStack flex={1} gap="none">
        <Text variant="bodyMedium">{name}</Text>
        <Note text={`${members} member${members === 1 ? '' : 's'}`} />
      </VStack>
      <Chip label={shares ? 'Sharing' : 'Not sharing'} selected={shares} onPress={onToggle} />
    </HStack>
  )
}
