import { Redirect, useLocalSearchParams } from 'expo-router'

/** Shared links are short; what they carry along goes on with the player. */
export default function SharedLinkRoute() {
  const params = useLocalSearchParams<{ id: string }>()
  return <Redirect href={{ pathname: '/social/order/[id]', params }} />
}
