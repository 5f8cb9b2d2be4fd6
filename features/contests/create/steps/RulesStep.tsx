/*
 * Draws the rules of a new contest as a column of cards, two of which depend on the contest type:
 * a table maps the type to its closing card and its payout card. Each card shows values from the
 * form and sends edits straight back, through patchShared for what both types have and patchExtras
 * for the rest, so no edited value is held here. The closing cards also compare their choices with
 * the current time and offer only those still ahead.
 */
import { formatCount } from '@quorvex/exchange/engagements'
import { formatLocalDate, useNow } from '@quorvex/frame/dates'
import {
  Card,
  Field,
  HStack,
  IconTile,
  ImageUploader,
  OptionPicker,
  type PickerOption,
  SectionHeader,
  Text,
  Toggle,
  useTheme,
  VStack,
} from '@quorvex/ui'
import type { ComponentType } from 'react'
import { ordinal } from '../../ordinal'
import { squaresClosingTime } from '../form/closing'
import { type CreateExtras, type CreateType, isPickem, isWager, parseCount } from '../form/fields'
import type { CreateForm } from '../form/useCreateForm'
import { closingMarketNumber, pickCapacity } from '../selections/selections'
import { formatIdentity } from './formats'
import { InviteCodeField } from './InviteCodeField'

type StepProps = { form: CreateForm }

/**
 * What differs between the types. Closes and Pays are components rather than elements, so that
 * RulesStep can hand them the form and the hooks inside them run only for the card that is on
 * screen.
 */
type Rules = {
  cost: { label: string; hint?: string }
  Closes: ComponentType<StepProps>
  Pays: ComponentType<StepProps>
}

/**
 * The Record type keeps the table complete: a new CreateType does not compile until it has its
 * cost text and both cards. The cards are function declarations further down, which hoisting makes
 * usable here.
 */
const RULES: Record<CreateType, Rules> = {
  competition: { cost: { label: 'Entry cost' }, Closes: EntriesClose, Pays: PotSplit },
  squares: {
    cost: {
      label: 'Min bid / square',
      hint: 'The floor. Squares are bid up from here, so a good one goes for more.',
    },
    Closes: AuctionCloses,
    Pays: SquaresSale,
  },
}

/** The contest's name, its price, when it closes, how it pays and who may join. */
export function RulesStep({ form }: StepProps) {
  // Until a type is chosen the competition cards are shown. Entry falls back to the same type, and
  // the two must agree, or the cost label would belong to another type than the cards below it.
  const { Closes, Pays } = RULES[form.type ?? 'competition']
  return (
    <VStack gap="lg">
      <Details form={form} />
      <Entry form={form} />
      <Closes form={form} />
      <Pays form={form} />
      <WhoCanJoin form={form} />
    </VStack>
  )
}

/**
 * The name and description are stored exactly as typed, so that a space at the end of a word is
 * not swallowed while typing; the review step trims them for display. A null image is stored as
 * undefined, which leaves one form of "no image" in the fields.
 */
function Details({ form }: StepProps) {
  const { fields, shared, patchShared, upload } = form
  const { cat } = useTheme().theme
  const { icon, category, label } = formatIdentity(fields)
  return (
    <Card gap="md">
      <HStack gap="sm">
        <IconTile name={icon} background={cat[category].tint} color={cat[category].base} />
        <Text variant="h3" role="heading" aria-level={3} style={{ flex: 1 }}>
          {label} details
        </Text>
      </HStack>
      <Field
        testID="create-title"
        label="Name"
        placeholder="Friday Night Pool"
        maxLength={120}
        value={shared.title}
        onChangeText={title => patchShared({ title })}
      />
      <Field
        testID="create-description"
        label="Description"
        placeholder="What is this contest?"
        hint="Required — a contest can't be opened without one."
        multiline
        numberOfLines={2}
        maxLength={500}
        value={shared.description}
        onChangeText={description => patchShared({ description })}
      />
      <ImageUploader
        testID="create-image"
        label="Image"
        hint="Optional — shown on the contest card."
        publicId="competition"
        value={shared.image}
        onChange={image => patchShared({ image: image ?? undefined })}
        upload={upload}
      />
    </Card>
  )
}

/**
 * Numbers stay strings in the form, so that half-typed input such as "1." survives a render. The
 * starting balance goes to the extras because only a wager has it, while cost and capacity are
 * shared by both types.
 */
function Entry({ form }: StepProps) {
  const { fields, type = 'competition', shared, patchShared } = form
  const { extras, patchExtras, marketType } = form
  // The default applies only where the table gives no hint. Squares therefore keep their text
  // about the minimum bid whatever the market type, and a competition shows "Free to enter" when
  // the market type is FREE and otherwise false, for no hint.
  const { label, hint = marketType === 'FREE' && 'Free to enter' } = RULES[type].cost
  return (
    <Card gap="md">
      <SectionHeader title="Entry" />
      {isWager(fields) && (
        <Field
          label="Starting balance"
          hint="What every entry begins with to stake across their picks."
          keyboardType="number-pad"
          value={extras.initial_balance}
          onChangeText={initial_balance => patchExtras({ initial_balance })}
        />
      )}
      <HStack align="flex-start">
        <Field
          testID="create-entry-cost"
          label={label}
          hint={hint}
          keyboardType="decimal-pad"
          value={shared.entry_cost}
          onChangeText={entry_cost => patchShared({ entry_cost })}
          style={{ flex: 1 }}
        />
        <Field
          testID="create-capacity"
          label="Max players"
          keyboardType="number-pad"
          value={shared.capacity}
          onChangeText={capacity => patchShared({ capacity })}
          style={{ flex: 1 }}
        />
      </HStack>
    </Card>
  )
}

/**
 * Binds the options of a picker to one field of the extras, so that they list only values which
 * that field can hold. The `& string` removes undefined when the field is optional.
 */
type Options<Field extends keyof CreateExtras> = PickerOption<CreateExtras[Field] & string>[]

/**
 * A minus sign means before kickoff: for a kickoff at 20:00, "5m" stands for 20:05 and "-10m" for
 * 19:50. The order is the one shown to the organiser, with the default first, and not the order in
 * time.
 */
const SQUARES_CLOSES: Options<'squares_close_offset'> = [
  {
    value: '5m',
    label: '5 minutes after',
    description:
      'The default. Nothing is decided in the opening drive, kickoffs slip, and it catches anyone joining at the last second.',
  },
  {
    value: 'kickoff',
    label: 'At kickoff',
    description: 'Bidding shuts the moment the game starts.',
  },
  { value: '10m', label: '10 minutes after', description: 'The latest a board may close.' },
  {
    value: '-5m',
    label: '5 minutes before',
    description: 'Everything settled before the ball is in the air.',
  },
  { value: '-10m', label: '10 minutes before', description: 'The earliest a board may close.' },
]

function AuctionCloses({ form }: StepProps) {
  const { squaresClose, extras, patchExtras } = form
  const { game } = extras
  const now = useNow()
  // Without a game there is no kickoff to measure from. The hook stays above this return, because
  // hooks must run in the same order before and after a game is picked.
  if (!game) return null
  // A choice is dropped once its time is no longer ahead. With kickoff at 20:00 and the time now
  // 19:52, "10 minutes before" (19:50) is gone and "5 minutes before" (19:55) remains. The heading
  // shows the closing time that the form has worked out, not one computed here.
  return (
    <Card gap="md">
      <SectionHeader title="Auction closes" />
      <Text variant="h3">{formatLocalDate(squaresClose, 'longWeekdayDayTime')}</Text>
      <Text variant="caption" color="textSecondary">
        Kickoff is {formatLocalDate(game.kickoff, 'weekdayTime')}. Squares stop selling here — after
        that the score starts deciding what a square is worth.
      </Text>
      <OptionPicker
        label="Relative to kickoff"
        options={SQUARES_CLOSES.filter(
          ({ value }) => squaresClosingTime(game.kickoff, value) > now,
        )}
        value={extras.squares_close_offset}
        onChange={squares_close_offset => patchExtras({ squares_close_offset })}
      />
    </Card>
  )
}

/**
 * The choices that do not depend on the markets. EntriesClose adds a fourth to its own copy when
 * the first market starts before the latest close.
 */
const ENTRIES_CLOSE: Options<'close_offset'> = [
  {
    value: 'deadline',
    label: 'As late as possible',
    description: 'Right up against the last moment an entry can still be completed.',
  },
  {
    value: '1h',
    label: 'An hour earlier',
    description: 'A buffer, so nobody is entering as the deadline lands.',
  },
  { value: '3h', label: 'Three hours earlier', description: 'Well clear of it.' },
]

function EntriesClose({ form }: StepProps) {
  const { fields, latestClose, firstStart, closes, impliedClose, extras, patchExtras } = form
  const now = useNow()
  // The lines below use latestClose, firstStart and impliedClose without a check, so the form must
  // supply them whenever it supplies closes.
  if (closes === undefined) return null
  const latest = formatLocalDate(latestClose, 'weekdayTime')
  const picks = parseCount(extras.max_pick_count)
  // Used only in the pick'em text, to name the market whose start makes the picks impossible to
  // complete. Say there are five markets with one pick each and three picks to make: once the
  // third market starts only two are left, so the third is the one to name.
  const market = closingMarketNumber(pickCapacity(extras.selections), picks)
  // A copy, because pushing onto the module's own array would add another "first" option on every
  // render.
  const options: typeof ENTRIES_CLOSE = [...ENTRIES_CLOSE]
  // When the first start is no earlier than the latest close, this option would offer no earlier
  // time than "As late as possible", so it is left out.
  if (firstStart < latestClose) {
    options.push({
      value: 'first',
      label: 'When the first market starts',
      description: `Nothing has begun yet — ${formatLocalDate(firstStart, 'weekdayTime')}.`,
    })
  }
  // Each option is looked up in closes, which therefore needs a time for "first" as well as for
  // the three fixed values. If the latest close is 21:00 and it is now 18:30, "Three hours
  // earlier" (18:00) is dropped and "An hour earlier" (20:00) stays.
  return (
    <Card gap="md">
      <SectionHeader title="Entries close" />
      <Text variant="h3">{formatLocalDate(impliedClose, 'longWeekdayDayTime')}</Text>
      <Text variant="caption" color="textSecondary">
        {isPickem(fields)
          ? `The latest possible is ${latest} — when the ${ordinal(market)} market starts there aren't enough left to make ${formatCount(picks, 'pick')}.`
          : `The latest possible is ${latest} — when the last market starts there is nothing left to stake on.`}
      </Text>
      <OptionPicker
        label="Close entries"
        options={options.filter(({ value }) => closes[value] > now)}
        value={extras.close_offset}
        onChange={close_offset => patchExtras({ close_offset })}
      />
    </Card>
  )
}

/**
 * The shares are display text and nothing here computes them, so they must be kept in step by hand
 * with the code that pays out. For "Top three", a pot of 200 means 100, 60 and 40.
 */
const PAYOUTS: Options<'payout_mode'> = [
  {
    value: 'battle_royale',
    label: 'Winner takes all',
    description: 'First place takes the whole pot. A tie splits it.',
  },
  {
    value: 'podium',
    label: 'Top three',
    description: '50% / 30% / 20% across the first three places.',
  },
  {
    value: 'double_up',
    label: 'Double up',
    description: 'Everyone in the top half doubles their entry.',
  },
  {
    value: 'top_ten',
    label: 'Top ten',
    description: 'Tapers across ten places, from 25% down.',
  },
]

function PotSplit({ form: { extras, patchExtras } }: StepProps) {
  return (
    <Card gap="md">
      <SectionHeader title="How the pot is split" />
      <OptionPicker
        label="Payout"
        options={PAYOUTS}
        value={extras.payout_mode}
        onChange={payout_mode => patchExtras({ payout_mode })}
      />
    </Card>
  )
}

const AUCTIONS: Options<'squares_auction_type'> = [
  {
    value: 'live',
    label: 'Auction',
    description:
      'Open bidding. The high bidder holds the square, everyone sees the price to beat, and being outbid refunds you on the spot.',
  },
  {
    value: 'silent',
    label: 'Silent auction',
    description:
      'Sealed bids. Nobody sees what anyone bid until the auction closes, and the highest bid on each square takes it.',
  },
]

/**
 * The value is the number of payouts, written as a string because option values are strings. With
 * "4", a pot of 100 pays 25 per quarter.
 */
const PERIODS: Options<'payout_frequency'> = [
  { value: '1', label: 'Final score only', description: 'One payout, the whole pot.' },
  { value: '2', label: 'Halves', description: 'Half at the half, half at the final.' },
  { value: '4', label: 'Quarters', description: 'A quarter of the pot per quarter.' },
]

function SquaresSale({ form: { extras, patchExtras } }: StepProps) {
  return (
    <Card gap="md">
      <SectionHeader title="How squares are sold" />
      <OptionPicker
        label="Auction type"
        options={AUCTIONS}
        value={extras.squares_auction_type}
        onChange={squares_auction_type => patchExtras({ squares_auction_type })}
      />
      <SectionHeader title="Payouts" />
      <OptionPicker
        label="Pays out on"
        options={PERIODS}
        value={extras.payout_frequency}
        onChange={payout_frequency => patchExtras({ payout_frequency })}
      />
      <ToggleRow
        testID="create-secondary-market"
        label="Allow trading"
        caption="Owners can sell squares to each other once the auction closes. Trades move money between players — the pot stays fixed."
        value={extras.secondary_market}
        onChange={secondary_market => patchExtras({ secondary_market })}
      />
    </Card>
  )
}

/**
 * The code and the switch are independent: turning "Invite only" off leaves a typed code in the
 * form, though the review step then stops showing it.
 */
function WhoCanJoin({ form: { shared, patchShared, codeCheck } }: StepProps) {
  return (
    <Card gap="md">
      <SectionHeader title="Who can join" />
      <InviteCodeField
        code={shared.competition_code}
        onChange={competition_code => patchShared({ competition_code })}
        check={codeCheck}
      />
      <ToggleRow
        testID="create-invite-only"
        label="Invite only"
        caption="Hidden from Discover; joinable by code or invitation."
        value={shared.invite_only}
        onChange={invite_only => patchShared({ invite_only })}
      />
    </Card>
  )
}

/**
 * Derived from the parameter of Toggle, so that a row accepts whatever Toggle accepts, testID
 * included, without listing it again.
 */
type ToggleRowProps = Parameters<typeof Toggle>[0] & { caption: string }

/**
 * Only the caption is held back. The label is read for the visible text and also stays in the
 * spread, so Toggle receives it too.
 */
function ToggleRow({ caption, ...toggle }: ToggleRowProps) {
  return (
    <HStack>
      <VStack gap="none" flex={1}>
        <Text variant="bodyMedium">{toggle.label}</Text>
        <Text variant="caption" color="textSecondary">
          {caption}
        </Text>
      </VStack>
      <Toggle {...toggle} />
    </HStack>
  )
}
