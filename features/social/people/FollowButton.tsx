import type { Id } from '@quorvex/api'
import { Button, type ButtonProps } from '@quorvex/ui'
import { useState } from 'react'
import { useFollow } from './queries'

type FollowButtonProps = { playerId: Id } & Pick<ButtonProps, 'testID'> & { size?: 'sm' | 'md' }

/** For lists that don't say whether the viewer already follows a player. It always starts with "Follow". */
export function FollowButton({ playerId, ...button }: FollowButtonProps) {
  const follow = useFollow(playerId)
  const [isFollowing, setIsFollowing] = useState(false)
  return (
    <Button
      {...button}
      title={isFollowing ? 'Following' : 'Follow'}
      variant={isFollowing ? 'secondary' : 'save'}
      loading={follow.isPending}
      onPress={() =>
        follow.mutate(!isFollowing, { onSuccessAnywhere: () => setIsFollowing(!isFollowing) })
      }
      style={{ minWidth: 96 }}
    />
  )
}
