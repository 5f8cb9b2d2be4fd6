/*
 * Loads the order named in the URL and shows its page, or a placeholder, an error or a "not found"
 * message in its place. The query runs in the outer component, because pulling down the scroll
 * view refetches it, and its result is passed down to the content. The content sits inside the
 * sign-in check, while the header and the scroll view stay outside.
 */
import { useOrderActivity } from '@quorvex/exchange/books'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { SubpageHeader } from '@quorvex/frame'
import { isNotFound, usePullToRefresh } from '@quorvex/frame/queries'
import { ContentContainer, EmptyState, Skeleton, VStack } from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { RefreshControl, ScrollView } from 'react-native'
import { SignInToPortfolio } from '../SignInToPortfolio'
import { OrderPage } from './OrderPage'

/** The page of an order: its status, its history, and what the player can still do. */
export function OrderDetail() {
  const { id } = useLocalSearchParams<{ id: string }>()
  const activity = useOrderActivity(id)
  const paddingBottom = useScrollBottomPadding()
  const refresh = usePullToRefresh(activity.refetch)

  return (
    <ScrollView refreshControl={<RefreshControl {...refresh} />}>
      <ContentContainer width="wide" style={{ paddingBottom }}>
        <SubpageHeader title="Order" home="/portfolio" />
        {/* If the session has expired, ask the player to sign in. Don't say that the order wasn't found. */}
        <SignInToPortfolio>
          <OrderContent activity={activity} />
        </SignInToPortfolio>
      </ContentContainer>
    </ScrollView>
  )
}

/**
 * Takes the whole query result, so that the content can tell loading, failure and a missing order
 * apart.
 */
type OrderContentProps = { activity: ReturnType<typeof useOrderActivity> }

function OrderContent({ activity }: OrderContentProps) {
  const { data, error, isPending, refetch } = activity
  if (isPending) {
    return (
      <VStack gap="lg">
        <Skeleton.Box height={110} />
        <Skeleton.Box height={150} />
        <Skeleton.Box height={260} />
      </VStack>
    )
  }
  // Comes before the check for errors, so an order that is still in the data stays on screen even
  // if an error is reported. Passing the order again after the spread tells the type checker that
  // it is present.
  if (data?.order) return <OrderPage {...data} order={data.order} />
  // Only other errors offer a retry. A "not found" error and an answer without an order both fall
  // through to the message below, where trying again wouldn't help. Its button replaces the route,
  // so going back doesn't return to the dead link.
  if (error && !isNotFound(error)) {
    return <EmptyState title="Couldn't load this order" onRetry={refetch} />
  }
  return (
    <EmptyState
      tone="notFound"
      title="We couldn't find this order"
      description="It may belong to another account, or the link may be old."
      actionLabel="Back to portfolio"
      onAction={() => router.replace('/portfolio')}
    />
  )
}
