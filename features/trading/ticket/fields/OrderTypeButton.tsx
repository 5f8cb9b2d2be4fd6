/*
 * Shows the current order type as an icon that opens a sheet with the available types. The open
 * state lives here, while the selected type and the options come from the caller. Picking a row
 * closes the sheet and then reports the type; the icon changes once the caller passes it back as
 * the value. Disabled options stay visible but can't be pressed.
 */
import { selectedState } from '@quorvex/platform/selectedState'
import {
  Divider,
  HStack,
  Icon,
  type IconName,
  Sheet,
  spacing,
  Text,
  tapFeedback,
  VStack,
} from '@quorvex/ui'
import { Fragment, useState } from 'react'
import { Pressable } from 'react-native'

/** How an order reaches the market. */
export type OrderType = 'market' | 'limit' | 'h2h'

/**
 * The type parameter lets a ticket with fewer order types have an onChange that accepts just
 * those.
 */
export type OrderTypeOption<Type extends OrderType = OrderType> = {
  value: Type
  label: string
  detail: string
  isDisabled: boolean
}

type OrderTypeButtonProps<Type extends OrderType> = {
  value: Type
  options: OrderTypeOption<Type>[]
  onChange: (type: Type) => void
  /** The accessible label of the button. */
  label: string
  isDisabled?: boolean
  title: string
  subtitle: string
}

/**
 * With satisfies, an order type without an icon is a compile error, while "as const" keeps the
 * exact icon names.
 */
const ICONS = { market: 'zap', limit: 'percent', h2h: 'users' } as const satisfies Record<
  OrderType,
  IconName
>

/**
 * Padding enlarges the touch area by 10 on each side, and an equal negative margin cancels it out,
 * so the button's neighbors don't move.
 */
const HIT_PADDING = 10

/** Lets the player choose the order type. Shown in the header of the sheet that contains the ticket. */
export function OrderTypeButton<Type extends OrderType>({
  value,
  options,
  onChange,
  label,
  isDisabled = false,
  title,
  subtitle,
}: OrderTypeButtonProps<Type>) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <Pressable
        role="button"
        aria-label={label}
        aria-disabled={isDisabled}
        disabled={isDisabled}
        onPress={() => {
          tapFeedback()
          setIsOpen(true)
        }}
        style={{ padding: HIT_PADDING, margin: -HIT_PADDING }}
      >
        <Icon name={ICONS[value]} color={isDisabled ? 'textTertiary' : 'text'} />
      </Pressable>
      <Sheet
        visible={isOpen}
        onClose={() => setIsOpen(false)}
        title={title}
        subtitle={subtitle}
        size="compact"
      >
        {options.map((option, index) => (
          <Fragment key={option.value}>
            {index > 0 && <Divider />}
            <OptionRow
              option={option}
              isSelected={option.value === value}
              onPress={() => {
                // This also runs for the type that is already selected, so onChange has to accept
                // a repeated value.
                setIsOpen(false)
                onChange(option.value)
              }}
            />
          </Fragment>
        ))}
      </Sheet>
    </>
  )
}

type OptionRowProps = { option: OrderTypeOption; isSelected: boolean; onPress: () => void }

/**
 * Takes an option of any order type, because it only displays it; the value reported to the caller
 * comes from the onPress closure, which keeps the narrower type.
 */
function OptionRow({ option, isSelected, onPress }: OptionRowProps) {
  const { value, label, detail, isDisabled } = option
  return (
    <Pressable
      role="button"
      aria-disabled={isDisabled}
      disabled={isDisabled}
      {...selectedState(isSelected)}
      onPress={onPress}
      style={{ paddingVertical: spacing.md, opacity: isDisabled ? 0.4 : 1 }}
    >
      <HStack>
        <Icon name={ICONS[value]} color={isSelected ? 'primary' : 'textSecondary'} />
        <VStack flex={1} style={{ gap: 2 }}>
          <Text variant="bodyMedium">{label}</Text>
          <Text variant="caption" color="textSecondary">
            {detail}
          </Text>
        </VStack>
        {isSelected && <Icon name="check" color="primary" />}
      </HStack>
    </Pressable>
  )
}
