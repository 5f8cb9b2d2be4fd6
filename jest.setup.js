/** Native modules that a test run has no device for: each library's own stand-in. */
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

/** A long list draws as many rows as it finds room for. */
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => {
  const sized = height => () => ({ x: 0, y: 0, width: 400, height })
  return {
    ...jest.requireActual('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
    measureParentSize: sized(900),
    measureFirstChildLayout: sized(900),
    measureItemLayout: sized(100),
  }
})

/** Also within a test a busy machine is slow, not broken. */
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native')
  library.configure({ asyncUtilTimeout: 10_000 })
  return library
})
