/*
 * Draws the row of square tiles from which a player chooses an account. The row is a radio group
 * that scrolls sideways, each account is a radio button in it, and an optional last tile adds an
 * account. Colours and border follow from two flags, selected and needing action, while the caller
 * supplies the lines below the account's name.
 */
import type { PaymentAccount } from '@quorvex/api'
import { AnimatedView, createAnimation, useMotion } from '@quorvex/ui'
import { getAccountDisplayLabel } from '@quorvex/wallet/core'
import { getAccountTypeIcon, PlusIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import type { ReactNode } from 'react'
import { Pressable, ScrollView } from 'react-native'

/**
 * At the peak a tile of 132 by 120 is about 8 wider and 7 higher, so roughly 4 on each side. The
 * padding of 6 in AccountTiles leaves room for that, as the scroll view would otherwise cut off
 * the edge.
 */
const PULSE = createAnimation(
  { from: { transform: [{ scale: 1 }] }, to: { transform: [{ scale: 1.06 }] } },
  { ms: 800, curve: 'ease-in-out', repeats: 'backAndForth' },
)

type AccountTileProps = {
  account: PaymentAccount
  isSelected: boolean
  onPress: () => void
  /** Whether the player has to do something before the account can be used. */
  needsAction?: boolean
  /** Shown below the account's name. */
  children: ReactNode
}

/** An account in a list to choose from. The selected one pulses. */
export function AccountTile(props: AccountTileProps) {
  const { account, isSelected, onPress, needsAction = false, children } = props
  const { theme } = useTheme()
  // Players who prefer reduced motion get no pulse. The thicker border and the background still
  // mark the selected tile.
  const { reduced } = useMotion()
  const { primary, surface, border, text, status } = theme.colors
  const { account_type, ach_detail } = account
  // The warning wins over the selection. A selected account that needs action has the warning
  // colour on its border and icon circle, but keeps the border width of 2 and the background of a
  // selected tile. With no accent, the neutral colours apply.
  const accent = needsAction ? status.warning : isSelected ? primary.default : undefined
  return (
    <AnimatedView style={isSelected && !reduced && PULSE}>
      <Pressable
        role="radio"
        aria-checked={isSelected}
        onPress={onPress}
        style={{
          width: 132,
          minHeight: 120,
          alignItems: 'center',
          justifyContent: 'center',
          gap: 6,
          padding: theme.spacing.sm,
          borderRadius: theme.borderRadius.lg,
          borderWidth: isSelected ? 2 : 1,
          borderColor: accent ?? border.default,
          backgroundColor: isSelected ? status.infoSubtle : surface.elevated,
        }}
      >
        <View
          rounded="full"
          style={{
            width: 40,
            height: 40,
            alignItems: 'center',
            justifyContent: 'center',
            backgroundColor: accent ?? surface.base,
          }}
        >
          {getAccountTypeIcon(
            account_type,
            ach_detail?.ach_type,
            22,
            accent ? '#fff' : text.tertiary,
          )}
        </View>
        <Text variant="caption" semibold center numberOfLines={1}>
          {getAccountDisplayLabel(account)}
        </Text>
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 4 }}>{children}</View>
      </Pressable>
    </AnimatedView>
  )
}

type AccountTilesProps = { label: string; onAddAccount?: () => void; children: ReactNode }

/** A horizontal list of accounts to choose from. */
export function AccountTiles({ label, onAddAccount, children }: AccountTilesProps) {
  return (
    <ScrollView
      horizontal
      role="radiogroup"
      aria-label={label}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={{ gap: 12, padding: 6 }}
    >
      {children}
      {onAddAccount && <AddTile onPress={onAddAccount} />}
    </ScrollView>
  )
}

/**
 * It has the role of a button because it isn't one of the choices in the radio group. No height is
 * set: the row stretches it to the height of the tallest tile.
 */
function AddTile({ onPress }: { onPress: () => void }) {
  const { theme } = useTheme()
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={{
        width: 132,
        alignItems: 'center',
        justifyContent: 'center',
        gap: 6,
        borderRadius: theme.borderRadius.lg,
        borderWidth: 1,
        borderStyle: 'dashed',
        borderColor: theme.colors.border.strong,
      }}
    >
      <PlusIcon color={theme.colors.text.tertiary} />
      <Text variant="caption" color="tertiary">
        Add Account
      </Text>
    </Pressable>
  )
}
