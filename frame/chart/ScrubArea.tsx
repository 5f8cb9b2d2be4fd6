import { StyleSheet, View } from 'react-native'

type ScrubAreaProps = {
  /** Hears how far from the left the finger or pointer is. */
  onScrub: (position: number) => void
  onLeave: () => void
}

/** Lies over a chart, for a finger or a pointer to read single values. */
export function ScrubArea({ onScrub, onLeave }: ScrubAreaProps) {
  return (
    <View
      style={StyleSheet.absoluteFill}
      onStartShouldSetResponder={() => true}
      onResponderGrant={({ nativeEvent }) => onScrub(nativeEvent.locationX)}
      onResponderMove={({ nativeEvent }) => onScrub(nativeEvent.locationX)}
      onResponderRelease={onLeave}
      onResponderTerminate={onLeave}
      onPointerMove={({ nativeEvent }) => onScrub(nativeEvent.offsetX)}
      onPointerLeave={onLeave}
      onPointerCancel={onLeave}
    />
  )
}
