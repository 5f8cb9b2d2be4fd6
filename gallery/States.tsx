import { Countdown, EmptyState, Grid, Skeleton, Spinner } from '@quorvex/ui'
import { Row, Specimen } from './Specimen'

const CLOSES_AT = Date.now() + 65_000

export function States() {
  return (
    <>
      <Grid>
        <EmptyState
          title="Nothing here yet"
          description="Pick an outcome to begin."
          actionLabel="Browse markets"
          onAction={() => undefined}
          linkLabel="How it works"
          onLink={() => undefined}
        />
        <EmptyState
          tone="error"
          title="We couldn’t load this"
          actionLabel="Try again"
          onAction={() => undefined}
        />
        <EmptyState tone="locked" title="Sign in to see this" />
      </Grid>
      <Specimen name="Loading">
        <Row>
          <Spinner />
          <Countdown to={CLOSES_AT} prefix="Closes in" />
        </Row>
        <Skeleton.List count={2} />
      </Specimen>
    </>
  )
}
