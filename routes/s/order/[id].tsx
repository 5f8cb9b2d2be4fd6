import { Redirect, useLocalSearchParams } from 'expo-router'

/** Redirects the short URL of a shared order to the order's page, with all parameters of the link. */
export default function SharedLinkRoute() {
  const params = useLocalSearchParams<{ id: string }>()
  return <Redirect href={{ pathname: '/social/order/[id]', params }} />
}
