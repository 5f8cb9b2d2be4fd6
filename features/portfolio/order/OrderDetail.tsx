import { useOrderActivity } from '@quorvex/exchange/books'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PageTop } from '@quorvex/frame'
import { isNotFound, usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { ContentContainer, EmptyState, Skeleton, VStack } from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { RefreshControl, ScrollView } from 'react-native'
import { OrderPage } from './OrderPage'

/** One order: where it stands, what became of it, and what can still be done about it. */
export function OrderDetail() {
  const { ready, authenticated } = useApi()
  const { id } = useLocalSearchParams<{ id: string }>()
  const { data, error, isPending, refetch } = useOrderActivity(id)
  const paddingBottom = useScrollBottomPadding()
  const refresh = usePullToRefresh(refetch)

  return (
    <ScrollView refreshControl={<RefreshControl {...refresh} />}>
      <ContentContainer width="wide" style={{ paddingBottom }}>
        <PageTop title="Order" home="/portfolio" />
        {isPending && (!ready || authenticated) ? (
          <VStack gap="lg">
            <Skeleton.Box height={110} />
            <Skeleton.Box height={150} />
            <Skeleton.Box height={260} />
          </VStack>
        ) : data?.order ? (
          <OrderPage {...data} order={data.order} />
        ) : error && !isNotFound(error) ? (
          <EmptyState title="Couldn't load this order" onRetry={refetch} />
        ) : (
          <EmptyState
            tone="notFound"
            title="We couldn't find this order"
            description="It may belong to another account, or the link may be old."
            actionLabel="Back to portfolio"
            onAction={() => router.replace('/portfolio')}
          />
        )}
      </ContentContainer>
    </ScrollView>
  )
}
