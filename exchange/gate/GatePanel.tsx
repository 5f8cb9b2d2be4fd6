/*
 * Shows the refusal held in a `MoneyGateDecision` and runs the one action that it offers. A press
 * on the button either reads the settings again, leaves for another route, or opens a sheet on top
 * of the panel. The decision comes in as a prop and isn't changed here, so the panel disappears
 * once the caller passes one without a title.
 */
import { LocationPrimer } from '@quorvex/exchange/location'
import { navigateFromOverlay } from '@quorvex/frame'
import { BalanceSheet } from '@quorvex/frame/balance'
import { useSettingsQuery, useWalletHandoff } from '@quorvex/frame/player'
import { Announced } from '@quorvex/platform/Announced'
import {
  Box,
  Button,
  type ColorRole,
  HStack,
  Icon,
  type IconName,
  Text,
  useTheme,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { useState } from 'react'
import type { MoneyGateDecision, MoneyGateKind } from './decideMoneyGate'

type GatePanelProps = {
  decision: MoneyGateDecision
  /** Closes the overlay that holds the panel, before another screen opens. */
  onClose?: () => void
}

/** Explains why the player can't pay, and offers the action that resolves it. */
export function GatePanel({ decision, onClose }: GatePanelProps) {
  // One value for both sheets, so at most one of them is open.
  const [openSheet, setOpenSheet] = useState<'balance' | 'location'>()
  const { refetch: readSettings, isFetching } = useSettingsQuery()
  const setHandoff = useWalletHandoff(handoff => handoff.set)
  const { kind, title, detail, actionLabel, action, route, shortfall = 0 } = decision

  // The order of the branches matters: `read_settings` ignores a route, and a route takes
  // precedence over the sheets. Any action without a route other than these two ends at the
  // location sheet.
  const resolve = () => {
    if (action === 'read_settings') {
      void readSettings()
    } else if (route) {
      navigateFromOverlay(onClose, () => {
        // A missing amount is handed over before the route opens. With a shortfall of 0 the stored
        // handoff stays as it was.
        if (shortfall > 0) setHandoff({ shortfall })
        router.push(route)
      })
    } else setOpenSheet(action === 'change_balance' ? 'balance' : 'location')
  }
  const tone = gateTone(kind)
  const { theme } = useTheme()

  // The sheets sit outside the title condition, so an open sheet stays mounted when the decision
  // changes and the box goes away.
  return (
    <>
      {title && (
        <Box
          padding="md"
          gap="sm"
          radius="md"
          background="surfaceMuted"
          style={tone === 'warning' && { backgroundColor: theme.tone.warning.tint }}
        >
          <HStack gap="sm">
            <Icon name={gateIcon(kind)} size={14} color={tone} />
            <Announced style={{ flex: 1 }}>
              <Text variant="bodyMedium" color={tone}>
                {title}
              </Text>
            </Announced>
          </HStack>
          <Text variant="caption" color="textSecondary">
            {detail}
          </Text>
          {actionLabel && (
            <Button
              title={actionLabel}
              size="sm"
              fullWidth
              loading={action === 'read_settings' && isFetching}
              onPress={resolve}
            />
          )}
        </Box>
      )}
      <BalanceSheet
        visible={openSheet === 'balance'}
        onClose={() => setOpenSheet(undefined)}
        onLeave={onClose}
      />
      <LocationPrimer visible={openSheet === 'location'} onClose={() => setOpenSheet(undefined)} />
    </>
  )
}

export function gateTone(kind: MoneyGateKind): ColorRole {
  // In these two states the answer is still pending, so they get a neutral color instead of a
  // warning.
  const isWait = kind === 'location_checking' || kind === 'balance_unknown'
  return isWait ? 'textSecondary' : 'warning'
}

function gateIcon(kind: MoneyGateKind): IconName {
  if (kind === 'unverified' || kind === 'closed') return 'lock'
  // Matches by prefix, so `location_checking` gets the compass too, in the neutral tone.
  return kind.startsWith('location_') ? 'compass' : 'triangle-alert'
}
