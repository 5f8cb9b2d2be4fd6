/*
 * Draws the top of the wallet: a header with a close button, and the tab bar. Neither part keeps
 * state; the parent says which tab is open and receives presses through callbacks. The TABS table
 * supplies both the bar's contents and the Tab type.
 */
import {
  CloseIcon,
  CreditCardIcon,
  GearIcon,
  HistoryIcon,
  ShieldIcon,
  Text,
  useTheme,
  View,
} from '@quorvex/wallet/kit'
import { Pressable } from 'react-native'

export function WalletHeader({ isDesktop, onClose }: { isDesktop: boolean; onClose: () => void }) {
  const { theme } = useTheme()
  const { brand } = theme.palette
  // Only the desktop layout has rounded upper corners; otherwise the header is square.
  const corner = isDesktop ? theme.borderRadius.lg : 0
  return (
    <View
      gap="md"
      padding="md"
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        backgroundColor: brand.cobalt,
        borderTopLeftRadius: corner,
        borderTopRightRadius: corner,
      }}
    >
      <ShieldIcon size={22} color={brand.cyan} />
      <View style={{ flex: 1 }}>
        <Text semibold role="heading" aria-level={1} style={{ color: '#fff' }}>
          Wallet
        </Text>
        <Text variant="caption" style={{ color: '#fff' }}>
          Secured by Quorvex
        </Text>
      </View>
      <Pressable
        role="button"
        aria-label="Close the wallet"
        onPress={onClose}
        style={{
          width: 44,
          height: 44,
          alignItems: 'center',
          justifyContent: 'center',
          borderRadius: 22,
          backgroundColor: '#ffffff26',
        }}
      >
        <CloseIcon size={14} />
      </Pressable>
    </View>
  )
}

/**
 * The order of the entries is the order on screen, since TabBar goes through the keys. A new entry
 * widens the Tab type and appears in the bar by itself, but Wallet must also render its content,
 * or the area below stays empty.
 */
const TABS = {
  accounts: { label: 'Accounts', Icon: CreditCardIcon },
  transactions: { label: 'History', Icon: HistoryIcon },
  settings: { label: 'Settings', Icon: GearIcon },
}

export type Tab = keyof typeof TABS

export function TabBar({ tab, onChange }: { tab: Tab; onChange: (tab: Tab) => void }) {
  const { theme } = useTheme()
  const { primary, text, border, surface } = theme.colors
  return (
    <View
      role="tablist"
      style={{
        flexDirection: 'row',
        backgroundColor: surface.elevated,
        borderBottomWidth: 1,
        borderColor: border.default,
      }}
    >
      {(Object.keys(TABS) as Tab[]).map(key => {
        // Object.keys returns plain strings, so the cast to Tab[] is what lets this lookup
        // compile.
        const { label, Icon } = TABS[key]
        const isActive = key === tab
        // A press on the active tab is reported as well, which Wallet needs for resetting it.
        // Inactive tabs have a transparent border of the same width, so the contents don't shift
        // when another tab becomes active.
        return (
          <Pressable
            key={key}
            role="tab"
            aria-selected={isActive}
            onPress={() => onChange(key)}
            style={{
              flex: 1,
              alignItems: 'center',
              gap: 4,
              paddingVertical: 10,
              borderBottomWidth: 2,
              borderColor: isActive ? primary.default : 'transparent',
            }}
          >
            <Icon size={16} color={isActive ? primary.default : text.tertiary} />
            <Text variant="caption" semibold={isActive} color={isActive ? 'link' : 'tertiary'}>
              {label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}
