import { onSystemBack } from '@quorvex/platform/systemBack'
import { useFocusEffect } from 'expo-router'

/**
 * Leads the phone's own "Back" a step back within the page, while there is one. Only a page in front
 * listens: one that another page covers stays as the player left it.
 */
export function useSystemBack(goBack: (() => void) | undefined) {
  useFocusEffect(() => (goBack ? onSystemBack(goBack) : undefined))
}
