/**
 * Mocks of other libraries with native code. Those that measure views get the
 * sizes from the simulated layout.
 */
import { device } from '../device'
import { layOutAlone, layOutTree, type Size } from '../layout'

// Jest doesn't hoist `doMock`, so these calls have to run before anything loads the libraries.
jest.doMock('react-native-safe-area-context', () => {
  const library = jest.requireActual('react-native-safe-area-context/jest/mock').default
  const { createElement } = jest.requireActual('react')
  const insets = { top: 32, bottom: 24, left: 0, right: 0 }
  return {
    ...library,
    // The metrics are there from the first render, with the screen size of that moment. The
    // caller's props come last, so its own `initialMetrics` win.
    SafeAreaProvider: (props: object) => {
      const initialMetrics = { frame: { x: 0, y: 0, ...device.screen }, insets }
      return createElement(library.SafeAreaProvider, { initialMetrics, ...props })
    },
  }
})
jest.doMock('react-native-keyboard-controller', () =>
  jest.requireActual('react-native-keyboard-controller/jest'),
)
jest.doMock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
)
// The library needs this module to load. The simulated phone doesn't render web pages.
jest.requireActual('react-native').NativeModules.RNCWebViewModule = {}

const MEASURE_MODULE = '@shopify/flash-list/dist/recyclerview/utils/measureLayout'
const sizeOf = ({ width, height }: Size) => ({ x: 0, y: 0, width, height })
// Only the three measuring functions are replaced.
jest.doMock(MEASURE_MODULE, () => ({
  ...jest.requireActual(MEASURE_MODULE),
  // The size of the list depends on its parents, so the whole tree is laid out.
  measureParentSize: (list: unknown) => sizeOf(layOutTree(list)(list)),
  // An item is measured without its parents, so they don't limit its size.
  measureItemLayout: (item: unknown) => sizeOf(layOutAlone(item)),
  // Both boxes come from one layout, so their positions can be compared: a child at y 148 in a
  // list at y 100 gives y 48.
  measureFirstChildLayout: (child: unknown, list: unknown) => {
    const boxOf = layOutTree(list)
    const [inner, outer] = [boxOf(child), boxOf(list)]
    return { ...sizeOf(inner), x: inner.x - outer.x, y: inner.y - outer.y }
  },
}))
