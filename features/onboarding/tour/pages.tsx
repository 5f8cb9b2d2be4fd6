/*
 * Defines the pages of the tour and their order. The tour gives each page `onNext` and `onClose`,
 * and a page declares them only if it uses them. Choices take effect on the press, with no save
 * button: the look goes to the theme, while price format, trade size and visibility go through
 * `useSetting` to the service. Closing the tour halfway therefore undoes nothing. The pages share
 * their layout through `TourPage`, `Choices` and `Point`.
 */
import { formatOdds, ODDS_FORMATS } from '@quorvex/exchange/odds'
import { navigateFromOverlay } from '@quorvex/frame'
import { quickAmounts, useSaveSetting, useSettingRows } from '@quorvex/frame/player'
import { usePushPermission } from '@quorvex/frame/push'
import {
  type AppearancePreference,
  Box,
  Button,
  formatMoney,
  HStack,
  Icon,
  type IconName,
  IconTile,
  LogoTile,
  MoneyText,
  Text,
  tapFeedback,
  useTheme,
  VStack,
  withAlpha,
} from '@quorvex/ui'
import { router } from 'expo-router'
import type { ComponentType, ReactNode } from 'react'
import { View } from 'react-native'
import { TourChoice } from './TourChoice'

/**
 * `onNext` moves to the page after this one, and `onClose` ends the whole tour.
 */
type PageProps = { onClose: () => void; onNext: () => void }

/**
 * The order here is the order on screen. The tour takes its number of dots and its last page from
 * the length, so a new page needs only an entry with a unique key. The page functions can stand
 * further down because function declarations are hoisted.
 */
export const TOUR_PAGES: { key: string; Page: ComponentType<PageProps> }[] = [
  { key: 'welcome', Page: WelcomePage },
  { key: 'theme', Page: ThemePage },
  { key: 'what', Page: TradingPage },
  { key: 'odds', Page: OddsPage },
  { key: 'unit', Page: UnitPage },
  { key: 'notifications', Page: NotificationsPage },
  { key: 'privacy', Page: PrivacyPage },
  { key: 'balances', Page: BalancesPage },
  { key: 'help', Page: HelpPage },
]

/**
 * Uses `Title` directly instead of `TourPage`, because it shows the logo where `TourPage` would
 * draw an icon.
 */
function WelcomePage() {
  const { colors } = useTheme().theme
  return (
    <VStack gap="lg" align="center">
      <LogoTile size={84} />
      <Title
        title="Welcome to the new look"
        blurb="Quorvex, rebuilt from the ground up — faster, cleaner and built around trading."
      />
      <Box
        padding="lg"
        radius="lg"
        style={{ backgroundColor: withAlpha(colors.primary, 0.1), alignSelf: 'stretch' }}
      >
        <HStack gap="md" align="flex-start">
          <Icon name="megaphone" size={20} color="primary" />
          <VStack flex={1} gap="xs">
            <Text variant="bodyMedium">Tell us what you think</Text>
            <Text variant="caption" color="textSecondary">
              Tap the megaphone at the top of any screen to send us feedback — add a screenshot if
              it helps. We see which screen you were on, and our team reads every one.
            </Text>
          </VStack>
        </HStack>
      </Box>
    </VStack>
  )
}

/**
 * Apart from `value`, the fields are spread into `TourChoice`, so their names must match its
 * props.
 */
const THEMES: { value: AppearancePreference; icon: IconName; label: string; hint?: string }[] = [
  { value: 'system', icon: 'settings', label: 'Match my device', hint: 'Follows your phone' },
  { value: 'light', icon: 'sun', label: 'Light' },
  { value: 'dark', icon: 'moon', label: 'Dark' },
]

/**
 * The preference comes from the theme, not from `useSetting`, so this page works even while the
 * player's settings are still loading.
 */
function ThemePage() {
  const { preference, setPreference } = useTheme()
  return (
    <TourPage icon="moon" title="Pick your look">
      <Choices label="Appearance">
        {THEMES.map(({ value, ...look }) => (
          <TourChoice
            key={value}
            {...look}
            selected={value === preference}
            onSelect={() => setPreference(value)}
          />
        ))}
      </Choices>
    </TourPage>
  )
}

function TradingPage() {
  return (
    <TourPage
      icon="markets"
      title="You trade with other players"
      blurb="No house. Just the other side."
    >
      <Point icon="users" text="Someone takes the other side of every price." />
      <Point icon="trending-up" text="Sell any time — no waiting for the result." />
      <Point icon="percent" text="62¢ means about a 62% chance." />
    </TourPage>
  )
}

/**
 * Each row formats the same price, 0.62, in its own format, so that the rows can be compared. It
 * is also the price that the trading page explains as 62¢.
 */
function OddsPage() {
  // The default only marks a row while the setting is loading or absent. It isn't saved, and
  // `save` does nothing in that state.
  const { value = 'cents', save } = useSetting('price_preference')
  return (
    <TourPage icon="percent" title="How should prices read?" blurb="Same trade, three ways.">
      <Choices label="Price format">
        {ODDS_FORMATS.map(format => {
          const selected = format.value === value
          return (
            <TourChoice
              key={format.value}
              label={format.shortLabel}
              example={
                <Text variant="num" numeric color={selected ? 'primary' : 'text'}>
                  {formatOdds(0.62, format.value)}
                </Text>
              }
              selected={selected}
              onSelect={() => save(format.value)}
            />
          )
        })}
      </Choices>
    </TourPage>
  )
}

/**
 * The hint under each size lists the quick amounts that follow from it, so players see the effect
 * on their shortcuts before they choose.
 */
function UnitPage() {
  // Settings are saved as text, so the value is turned into a number before it is compared: "25"
  // marks the row for 25. A stored size outside the four offered, such as 15, marks no row.
  const { value = 10, save } = useSetting('unit_size')
  return (
    <TourPage
      icon="hand-coins"
      title="Your usual trade size"
      blurb="Sets your shortcuts. Any amount still works."
    >
      <Choices label="Trade size">
        {[5, 10, 25, 50].map(size => (
          <TourChoice
            key={size}
            label={formatMoney(size)}
            hint={quickAmounts(size)
              .map(({ amount }) => formatMoney(amount))
              .join(' · ')}
            selected={size === Number(value)}
            onSelect={() => save(String(size))}
          />
        ))}
      </Choices>
    </TourPage>
  )
}

/**
 * A granted permission replaces the button with a confirmation, an unsupported one leaves the
 * button out, and every other state offers it. The button at the bottom stays in all these cases,
 * and it is the only one here that moves the tour on: turning notifications on keeps the player on
 * this page.
 */
function NotificationsPage({ onNext }: PageProps) {
  const { permission, ask } = usePushPermission()
  const turnOn = () => {
    void tapFeedback()
    // Ignore errors: the notification settings offer the same button.
    ask().catch(() => undefined)
  }
  return (
    <TourPage icon="bell" title="Know when it fills" blurb="An order can fill days later.">
      <Point icon="zap" text="Fills and expiries." />
      <Point icon="trophy" text="Settlement." />
      <Point icon="users" text="Challenges sent to you." />
      {permission === 'granted' ? (
        <HStack gap="sm" justify="center">
          <Icon name="circle-check" size={20} color="positive" />
          <Text variant="bodyMedium">Notifications are on</Text>
        </HStack>
      ) : (
        // Browsers don't support push notifications.
        permission !== 'unsupported' && (
          <Button fullWidth title="Turn on notifications" onPress={turnOn} />
        )
      )}
      <Button fullWidth variant="ghost" title="Not now" onPress={onNext} />
    </TourPage>
  )
}

/** Used if the service's setting comes without options. */
const VISIBILITY = [
  { value: 'public', label: 'Everyone' },
  { value: 'followers', label: 'Followers' },
  { value: 'private', label: 'Nobody' },
]

/**
 * The rows come from the service's options if there are some. The list is also empty while the
 * settings load, so `VISIBILITY` fills the page during that time too, and presses then save
 * nothing.
 */
function PrivacyPage() {
  // There is no default value here, unlike for the price format and trade size: without a stored
  // value no row is marked, so the page doesn't claim a visibility that the player may not have.
  const { value, options = [], save } = useSetting('share_orders')
  // The service sends bare values, so the label is the value with a capital first letter:
  // "followers" becomes "Followers". The value itself stays unchanged, because it is what `save`
  // sends back.
  const serviceOptions = options.map(option => ({
    value: option,
    label: option.charAt(0).toUpperCase() + option.slice(1),
  }))
  return (
    <TourPage icon="eye" title="Who sees your trades?" blurb="Change this any time.">
      <Choices label="Who sees your trades">
        {(serviceOptions.length > 0 ? serviceOptions : VISIBILITY).map(option => (
          <TourChoice
            key={option.value}
            label={option.label}
            selected={option.value === value}
            onSelect={() => save(option.value)}
          />
        ))}
      </Choices>
    </TourPage>
  )
}

/**
 * The amounts are fixed examples and not the player's own balances, so the page needs no data.
 */
function BalancesPage() {
  return (
    <TourPage icon="wallet" title="Two kinds of money">
      <BalanceRow amount={<MoneyText amount={50} />} name="Cash" text="Yours. Withdraw any time." />
      <BalanceRow
        amount={
          <Text variant="num" numeric>
            {formatMoney(2, { currency: 'P' })}
          </Text>
        }
        name="Promo"
        text="Trade with it. What you win is cash."
      />
      <Text variant="caption" color="textSecondary" align="center">
        Tap the balance up top to switch.
      </Text>
    </TourPage>
  )
}

/**
 * The minimum width lines up the names of rows whose amounts differ in length. A wider amount
 * still gets the space it needs.
 */
function BalanceRow({ amount, name, text }: { amount: ReactNode; name: string; text: string }) {
  return (
    <HStack gap="md">
      <View style={{ minWidth: 80 }}>{amount}</View>
      <VStack flex={1} gap="none">
        <Text variant="bodyMedium">{name}</Text>
        <Text variant="caption" color="textSecondary">
          {text}
        </Text>
      </VStack>
    </HStack>
  )
}

/**
 * Closing the tour and opening the route are both handed over as callbacks, so
 * `navigateFromOverlay` controls when each of them runs.
 */
function HelpPage({ onClose }: PageProps) {
  return (
    <TourPage icon="compass" title="Need a hand?">
      <Point icon="user" text="Account → Help center." />
      <Point icon="info" text="Tips appear where they are needed." />
      <Button
        fullWidth
        variant="secondary"
        title="Open the help center"
        onPress={() => navigateFromOverlay(onClose, () => router.push('/account/guide'))}
      />
    </TourPage>
  )
}

type TourPageProps = { icon: IconName; title: string; blurb?: string; children: ReactNode }

/**
 * `children` share the column with the icon and title, so the gap between them is the same as the
 * gap between the page's own rows.
 */
function TourPage({ icon, title, blurb, children }: TourPageProps) {
  const { colors } = useTheme().theme
  return (
    <VStack gap="lg">
      <View style={{ alignSelf: 'center' }}>
        <IconTile
          name={icon}
          size={84}
          color="primary"
          background={withAlpha(colors.primary, 0.12)}
        />
      </View>
      <Title title={title} blurb={blurb} />
      {children}
    </VStack>
  )
}

/**
 * Separate from `TourPage` so that the welcome page can place it under the logo.
 */
function Title({ title, blurb }: { title: string; blurb?: string }) {
  return (
    <VStack gap="xs">
      <Text variant="h2" role="heading" aria-level={2} align="center">
        {title}
      </Text>
      {blurb && (
        <Text color="textSecondary" align="center">
          {blurb}
        </Text>
      )}
    </VStack>
  )
}

/**
 * The text takes the remaining width, so a long line wraps beside the icon instead of running past
 * the edge.
 */
function Point({ icon, text }: { icon: IconName; text: string }) {
  return (
    <HStack gap="md">
      <Icon name={icon} size={20} color="primary" />
      <Text style={{ flex: 1 }}>{text}</Text>
    </HStack>
  )
}

/**
 * Groups the `TourChoice` rows, which have the radio role, for screen readers. The label is only
 * read out and never drawn, so the page's visible title has to make the question clear.
 */
function Choices({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View role="radiogroup" aria-label={label}>
      <VStack gap="sm">{children}</VStack>
    </View>
  )
}

/** One of the player's settings, stored by the service. If the player doesn't have it, `save` does nothing. */
function useSetting(name: string) {
  const { rows } = useSettingRows()
  const { mutate } = useSaveSetting()
  // Undefined while the rows lack this name. `value` and `options` are then undefined too, and
  // each page picks its own fallback.
  const row = rows.find(each => each.name === name)
  return {
    value: row?.value,
    options: row?.options,
    // Takes text, so callers convert numbers first. The service identifies a setting by the id in
    // its row, not by its name, which is why nothing can be saved without the row.
    save: (value: string) => {
      if (row) mutate({ setting_id: row.setting_id, value })
    },
  }
}
