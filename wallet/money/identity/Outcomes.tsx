import { Points } from '../Points'
import { Result } from './Result'

type Leave = { onLeave: () => void }

export function Verified({ bank, onLeave }: Leave & { bank?: string }) {
  return (
    <Result
      icon="circle-check"
      color="positive"
      title="You're verified"
      text={`${bank ?? 'Your bank account'} is linked and ready to use.`}
      primary={{ label: 'Go to my wallet', onPress: onLeave }}
    >
      <Points
        color="positive"
        points={[
          ['plus', 'Add money from a card, PayPal or your bank'],
          ['arrow-up-right', 'Withdraw to your linked account'],
          ['markets', 'Trade and enter contests with real money'],
        ]}
      />
    </Result>
  )
}

export function InReview({ onLeave, onVerifyByPhoto }: Leave & { onVerifyByPhoto: () => void }) {
  return (
    <Result
      icon="clock"
      color="warning"
      title="We're taking a look"
      text="We are checking the bank account you linked against your profile. Someone will look at it shortly — you do not need to do anything."
      footnote="Promo play stays open"
      primary={{ label: 'Got it', onPress: onLeave }}
      secondary={{ label: 'Verify with a photo ID instead', onPress: onVerifyByPhoto }}
    />
  )
}

export function Refused({ reason, onLeave }: Leave & { reason?: string }) {
  return (
    <Result
      icon="triangle-alert"
      color="negative"
      title="We could not set up your wallet"
      text={reason || 'Get in touch and we will sort it out with you.'}
      primary={{ label: 'Close', onPress: onLeave }}
    />
  )
}

export function StillConfirming({ onLeave, onLinkAgain }: Leave & { onLinkAgain: () => void }) {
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
