// Native modules don't exist in Node. Most libraries provide a mock of their own.
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
)
jest.mock('react-native-keyboard-controller', () =>
  require('react-native-keyboard-controller/jest'),
)
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
)
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }))
require('react-native').NativeModules.Networking.clearCookies = () => undefined

// A list renders only the rows that fit on the screen. Without these sizes, it would render none.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => {
  const layoutOf = height => () => ({ x: 0, y: 0, width: 400, height })
  return {
    ...jest.requireActual('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
    measureParentSize: layoutOf(900),
    measureFirstChildLayout: layoutOf(900),
    measureItemLayout: layoutOf(100),
  }
})

// `waitFor` and `findBy…` wait for up to 10 s instead of 1 s, because tests can be slow on a busy machine.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native')
  library.configure({ asyncUtilTimeout: 10_000 })
  return library
})
