import { BackHandler } from 'react-native'

/** Takes the phone's own back button or gesture for as long as it listens. Returns the way to stop. */
export function onSystemBack(goBack: () => void): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    goBack()
    return true
  })
  return () => subscription.remove()
}
