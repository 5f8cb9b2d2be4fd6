import { AnimatedView, type ColorRole, Icon, type IconName, useMotion, useTheme } from '@quorvex/ui'
import { View } from 'react-native'
import { popIn, pulse, rotate } from './motion'

const round = (size: number) => ({ width: size, height: size, borderRadius: size / 2 })

/** An animated mark for something in progress, with an icon for it or a spinner. */
export function WaitingMark({ icon }: { icon?: IconName }) {
  const { colors } = useTheme().theme
  const { reduced } = useMotion()
  return (
    <View style={[round(72), { alignItems: 'center', justifyContent: 'center' }]}>
      <AnimatedView
        style={[
          round(56),
          { position: 'absolute', backgroundColor: colors.text, opacity: 0.2 },
          !reduced && pulse,
        ]}
      />
      {icon ? (
        <Icon name={icon} size={28} />
      ) : (
        <AnimatedView
          style={[
            round(44),
            { borderWidth: 2, borderColor: colors.border, borderTopColor: colors.text },
            !reduced && rotate,
          ]}
        />
      )}
    </View>
  )
}

export function ResultMark({ icon, color }: { icon: IconName; color: ColorRole }) {
  const { colors } = useTheme().theme
  const { reduced } = useMotion()
  return (
    <AnimatedView
      style={[
        round(64),
        { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.surfaceMuted },
        !reduced && popIn,
      ]}
    >
      <Icon name={icon} size={30} color={color} />
    </AnimatedView>
  )
}

type StageDotsProps = {
  count: number
  /** The index of the current stage. Once all stages are over, it matches no dot. */
  current: number
  filled: number
}

/** Shows the progress of a wait, with a dot for each stage. */
export function StageDots({ count, current, filled }: StageDotsProps) {
  const { colors } = useTheme().theme
  return (
    <View aria-hidden style={{ flexDirection: 'row', gap: 6 }}>
      {Array.from({ length: count }, (_, index) => (
        <View
          key={index}
          style={{
            width: index === current ? 18 : 6,
            height: 6,
            borderRadius: 3,
            backgroundColor: index < filled ? colors.text : colors.borderStrong,
          }}
        />
      ))}
    </View>
  )
}
