/*
 * Holds the two statements that a player may have to accept before paying, each with a checkbox.
 * Neither keeps any state: the checkout stores the ticks and uses them to enable its pay button.
 */
import { ShieldIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import { CheckRow } from '../CheckRow'

type ConsentProps = { checked: boolean; onChange: (checked: boolean) => void }

/**
 * Both paragraphs form one label with a blank line between them, so a single tick accepts both.
 */
const CONSENT = [
  'I confirm I am the authorized user of this payment method and consent to this transaction. I understand this action is final and non-refundable. I acknowledge the Terms and Conditions accepted when setting up my account.',
  'I acknowledge that my identity has been verified via government-issued ID, and I accept the Quorvex Terms of Service and all applicable rules related to transactions and real-money platform activity.',
].join('\n\n')

export function Consent(props: ConsentProps) {
  return <CheckRow label={CONSENT} {...props} />
}

/**
 * Framed in the error colours to set it apart from the general consent. The checkout renders it
 * only when the items require the policy.
 */
export function ChargebackPolicy(props: ConsentProps) {
  const { status } = useTheme().theme.colors
  return (
    <View
      padding="sm"
      gap="xs"
      rounded="md"
      style={{ borderWidth: 1, borderColor: status.error, backgroundColor: status.errorSubtle }}
    >
      <View gap="xs" style={{ flexDirection: 'row', alignItems: 'center' }}>
        <ShieldIcon size={16} color={status.error} />
        <Text semibold color="error">
          Fraud & Chargeback Policy
        </Text>
      </View>
      <CheckRow
        label="Any chargeback will be treated as fraud and pursued to the fullest extent of the law. GPS location, device ID, IP address, and biometric verification are logged and will be submitted as evidence in any dispute."
        {...props}
      />
    </View>
  )
}
