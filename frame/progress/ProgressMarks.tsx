import { type ColorRole, Icon, type IconName, MovingView, useMotion, useTheme } from '@quorvex/ui'
import { View } from 'react-native'
import { breathing, popping, turning } from './motion'

const round = (size: number) => ({ width: size, height: size, borderRadius: size / 2 })

/** Says that something is under way: what the icon stands for, or just a wait. */
export function WaitingMark({ icon }: { icon?: IconName }) {
  const { colors } = useTheme().theme
  const { reduced } = useMotion()
  return (
    <View style={[round(72), { alignItems: 'center', justifyContent: 'center' }]}>
      <MovingView
        style={[
          round(56),
          { position: 'absolute', backgroundColor: colors.text, opacity: 0.2 },
          !reduced && breathing,
        ]}
      />
      {icon ? (
        <Icon name={icon} size={28} />
      ) : (
        <MovingView
          style={[
            round(44),
            { borderWidth: 2, borderColor: colors.border, borderTopColor: colors.text },
            !reduced && turning,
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
    <MovingView
      style={[
        round(64),
        { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.surfaceMuted },
        !reduced && popping,
      ]}
    >
      <Icon name={icon} size={30} color={color} />
    </MovingView>
  )
}

type StageDotsProps = {
  count: number
  /** The one that is under way; none once all are over. */
  current: number
  filled: number
}

/** How far a wait has come. */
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
