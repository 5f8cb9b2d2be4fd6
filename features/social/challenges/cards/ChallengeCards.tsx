import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { Grid, StillRows } from '@quorvex/ui'
import { ChallengeCard } from './ChallengeCard'

/** Challenges side by side. One that has just taken another's place takes no press meant for that. */
export function ChallengeCards({ challenges }: { challenges: H2HChallengeRow[] }) {
  return (
    <StillRows ids={challenges.map(({ order_id }) => order_id)}>
      <Grid min={300} gap="md">
        {challenges.map(challenge => (
          <ChallengeCard key={challenge.order_id} challenge={challenge} />
        ))}
      </Grid>
    </StillRows>
  )
}
