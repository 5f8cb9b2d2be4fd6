import { cubicBezier } from 'react-native-reanimated'

const easeOut = cubicBezier(0.33, 1, 0.68, 1)
const easeInOut = cubicBezier(0.45, 0, 0.55, 1)

/** The overlay comes from under the ticket. */
export const sliding = {
  animationName: {
    from: { transform: [{ translateY: '100%' }] },
    to: { transform: [{ translateY: '0%' }] },
  },
  animationDuration: 420,
  animationTimingFunction: easeOut,
} as const

/** What stands on it follows a little later. */
export const arriving = {
  animationName: {
    from: { opacity: 0, transform: [{ translateY: 10 }] },
    to: { opacity: 1, transform: [{ translateY: 0 }] },
  },
  animationDuration: 260,
  animationDelay: 180,
  animationFillMode: 'backwards',
  animationTimingFunction: easeOut,
} as const

/** New words take the place of the last. */
export const speaking = {
  animationName: {
    from: { opacity: 0, transform: [{ translateY: 14 }] },
    to: { opacity: 1, transform: [{ translateY: 0 }] },
  },
  animationDuration: 190,
  animationTimingFunction: easeOut,
} as const

export const popping = {
  animationName: {
    from: { transform: [{ scale: 0 }] },
    '56%': { transform: [{ scale: 1.14 }] },
    to: { transform: [{ scale: 1 }] },
  },
  animationDuration: 340,
  animationTimingFunction: easeOut,
} as const

export const breathing = {
  animationName: {
    from: { opacity: 0.3, transform: [{ scale: 1 }] },
    to: { opacity: 0.1, transform: [{ scale: 1.3 }] },
  },
  animationDuration: 1_100,
  animationTimingFunction: easeInOut,
  animationIterationCount: 'infinite',
  animationDirection: 'alternate',
} as const

export const turning = {
  animationName: {
    from: { transform: [{ rotate: '0deg' }] },
    to: { transform: [{ rotate: '360deg' }] },
  },
  animationDuration: 950,
  animationTimingFunction: 'linear',
  animationIterationCount: 'infinite',
} as const
