import { useEffectEvent, useLayoutEffect } from 'react'

type Write<Request> = { isSuccess: boolean; variables: Request | undefined; reset: () => void }

/**
 * What follows once a write is done. Unlike what is given to `mutate`, it also follows one that ended while
 * another tab of the contest was open, as soon as the player is back.
 */
export function useOnceDone<Request>(
  { isSuccess, variables, reset }: Write<Request>,
  follow: (request: Request) => void,
) {
  const end = useEffectEvent(() => {
    reset()
    follow(variables as Request)
  })
  useLayoutEffect(() => {
    if (isSuccess) end()
  }, [isSuccess])
}
