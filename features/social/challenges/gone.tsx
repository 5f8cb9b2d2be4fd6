import type { Id } from '@quorvex/api'
import { useStableList } from '@quorvex/frame'
import { Button, type ButtonProps } from '@quorvex/ui'
import { useNavigation } from 'expo-router'
import { useAnsweredIds } from './queries'

/** A challenge as a list shows it. One that is gone, answered or taken back, can't be answered any more. */
export type Shown<Challenge> = Challenge & { isGone?: true }

export const asGone = <Challenge,>(challenge: Challenge): Shown<Challenge> => ({
  ...challenge,
  isGone: true,
})

/**
 * Challenges that keep their places until the player leaves the page, so that no press lands on the next one when
 * somebody takes theirs back. Those that the player has answered go at once.
 */
export function useStableChallenges<Challenge extends { order_id: Id }>(
  challenges: Challenge[],
): Shown<Challenge>[] {
  const navigation = useNavigation()
  const answeredIds = useAnsweredIds()
  const shown = useStableList<Shown<Challenge>>(
    challenges,
    ({ order_id }) => String(order_id),
    asGone,
    listener => navigation.addListener('blur', listener),
  )
  return shown.filter(({ isGone, order_id }) => !isGone || !answeredIds.includes(String(order_id)))
}

/** As high as the buttons whose place it takes. */
export function GoneButton({ size }: Pick<ButtonProps, 'size'>) {
  return <Button title="Not open any more" variant="outline" size={size} fullWidth disabled />
}
