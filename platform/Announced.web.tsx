import { View } from 'react-native'
import type { AnnouncedProps } from './Announced'

/** Tells what has happened also to those who don't see it: browsers announce it by its role. */
export function Announced({ urgent = false, ...view }: AnnouncedProps) {
  return <View {...view} role={urgent ? 'alert' : 'status'} />
}
