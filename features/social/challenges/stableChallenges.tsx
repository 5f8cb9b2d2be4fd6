import type { Id } from '@quorvex/api'
import { useStableList } from '@quorvex/frame'
import { Button, type ButtonProps } from '@quorvex/ui'
import type { UseQueryResult } from '@tanstack/react-query'
import { useNavigation } from 'expo-router'
import { useState } from 'react'
import { useAnsweredIds, useIsAnswered } from './queries'

/** A challenge in a list. `isGone` marks one that was answered or withdrawn while the list was open. */
export type Shown<Challenge> = Challenge & { isGone?: true }

export const markGone = <Challenge,>(challenge: Challenge): Shown<Challenge> => ({
  ...challenge,
  isGone: true,
})

/**
 * Keeps each challenge in its place until the player leaves the page, or has answered all of them. See
 * `useStableList`. `list` is the query that loads the challenges. If its cached data is outdated, this
 * starts after the first refetch, so that challenges that ended long ago disappear.
 */
export function useStableChallenges<Challenge extends { order_id: Id }>(
  challenges: Challenge[],
  list?: Pick<UseQueryResult, 'isStale' | 'isFetchedAfterMount'>,
): Shown<Challenge>[] {
  const [wasOutdated] = useState(list?.isStale ?? false)
  const isOutdated = wasOutdated && !list?.isFetchedAfterMount
  const navigation = useNavigation()
  const answeredIds = useAnsweredIds()
  const shown = useStableList<Shown<Challenge>>(
    isOutdated ? [] : challenges,
    ({ order_id }) => String(order_id),
    markGone,
    listener => {
      // The list has changed while another page covered this one.
      if (!navigation.isFocused()) listener()
      return navigation.addListener('blur', listener)
    },
  )
  if (isOutdated) return challenges
  const isDone = shown.every(each => each.isGone && answeredIds.includes(String(each.order_id)))
  return isDone ? [] : shown
}

type GoneButtonProps = Pick<ButtonProps, 'size'> & { orderId: Id }

/** Replaces the buttons of a challenge that is gone. It has the same height, so that nothing moves. */
export function GoneButton({ orderId, size }: GoneButtonProps) {
  const title = useIsAnswered(orderId) ? 'Done' : 'Not open any more'
  return <Button title={title} variant="outline" size={size} fullWidth disabled />
}
