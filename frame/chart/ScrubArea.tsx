import { StyleSheet, View } from 'react-native'

type ScrubAreaProps = {
  /** Called with the distance of the finger or pointer from the left edge. */
  onScrub: (position: number) => void
  onLeave: () => void
}

/** A transparent layer over a chart that reports the position of a finger or pointer. */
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
