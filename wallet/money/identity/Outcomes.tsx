import { BulletPoints } from '../BulletPoints'
import { Result } from './Result'

type LeaveProps = { onLeave: () => void }

export function Verified({ bank, onLeave }: LeaveProps & { bank?: string }) {
  return (
    <Result
      icon="circle-check"
      color="positive"
      title="You're verified"
      text={`${bank ? `${bank} is linked` : 'Your wallet is open'} and ready to use.`}
      primary={{ label: 'Go to my wallet', onPress: onLeave }}
    >
      <BulletPoints
        color="positive"
        points={[
          ['plus', 'Add money from a card, PayPal or your bank'],
          ['arrow-up-right', bank ? 'Withdraw to your linked account' : 'Link a bank to withdraw'],
          ['markets', 'Trade and enter contests with real money'],
        ]}
      />
    </Result>
  )
}

type InReviewProps = LeaveProps & {
  /** Set if the player has linked a bank. */
  onVerifyByPhoto?: () => void
}

export function InReview({ onLeave, onVerifyByPhoto }: InReviewProps) {
  return (
    <Result
      icon="clock"
      color="warning"
      title="We're taking a look"
      text={`We are checking ${onVerifyByPhoto ? 'the bank account you linked' : 'what you showed us'} against your profile. Someone will look at it shortly — you do not need to do anything.`}
      footnote="Promo play stays open"
      primary={{ label: 'Got it', onPress: onLeave }}
      secondary={
        onVerifyByPhoto && { label: 'Verify with a photo ID instead', onPress: onVerifyByPhoto }
      }
    />
  )
}

type RefusedProps = LeaveProps & { reason?: string; onTryAgain: () => void }

export function Refused({ reason, onLeave, onTryAgain }: RefusedProps) {
  return (
    <Result
      icon="triangle-alert"
      color="negative"
      title="We could not set up your wallet"
      text={reason || 'Get in touch and we will sort it out with you.'}
      primary={{ label: 'Close', onPress: onLeave }}
      secondary={{ label: 'Try verification again', onPress: onTryAgain }}
    />
  )
}

export function StillConfirming({
  onLeave,
  onLinkAgain,
}: LeaveProps & { onLinkAgain: () => void }) {
  return (
    <Result
      icon="clock"
      color="warning"
      title="Still confirming with your bank"
      text="Your bank is taking longer than usual. You can close this — we will let you know the moment it lands, and nothing you did is lost."
      primary={{ label: 'Done', onPress: onLeave }}
      secondary={{ label: 'Try linking again', onPress: onLinkAgain }}
    />
  )
}

type CheckFailedProps = { onTryAgain: () => void; onVerifyByPhoto: () => void }

export function CheckFailed({ onTryAgain, onVerifyByPhoto }: CheckFailedProps) {
  return (
    <Result
      icon="clock"
      color="warning"
      title="Your bank is linked"
      text="We could not check it against your profile just now. Nothing you did is lost."
      primary={{ label: 'Try again', onPress: onTryAgain }}
      secondary={{ label: 'Verify with a photo ID instead', onPress: onVerifyByPhoto }}
    />
  )
}
