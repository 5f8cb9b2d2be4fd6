/*
 * Shows what a page displays when it has no content: empty states for several causes, then
 * spinners, a loading button and skeletons. Everything here is static, so the loading examples
 * never finish.
 */
import { Button, EmptyState, Grid, Skeleton, Spinner, VStack } from '@quorvex/ui'
import { Row, Specimen } from './Specimen'
import { doNothing } from './samples'

export function States() {
  // The empty states run from one with a description, an action and a link down to those with just
  // a title, which shows that the other parts are optional. In the skeleton row, the stack takes
  // the width left beside the circle, and the 40% title is measured against that.
  return (
    <>
      <Specimen name="Nothing to show">
        <Grid>
          <EmptyState
            title="Nothing here yet"
            description="Pick an outcome to begin."
            actionLabel="Browse markets"
            onAction={doNothing}
            linkLabel="How it works"
            onLink={doNothing}
          />
          <EmptyState
            tone="error"
            title="Couldn't load this"
            actionLabel="Try again"
            onAction={doNothing}
          />
          <EmptyState tone="locked" title="Sign in to see this" />
          <EmptyState tone="notFound" title="No such game" />
        </Grid>
      </Specimen>
      <Specimen name="Loading">
        <Row>
          <Spinner />
          <Spinner size="large" color="textSecondary" />
          <Button title="Save" loading />
        </Row>
        <Row>
          <Skeleton.Circle size={40} />
          <VStack gap="none" flex={1}>
            <Skeleton.Text variant="h3" width="40%" />
            <Skeleton.Text />
          </VStack>
        </Row>
        <Skeleton.Box height={96} />
        <Skeleton.List count={2} />
      </Specimen>
    </>
  )
}
