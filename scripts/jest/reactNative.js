const reactNative = require('react-native')

/**
 * The library asks for each of its parts whenever one is used, which in a test costs a search: for every view
 * that is drawn. Here each is asked for once.
 */
for (const [name, { get }] of Object.entries(Object.getOwnPropertyDescriptors(reactNative))) {
  if (!get) continue
  const getOnce = () => {
    const value = get()
    Object.defineProperty(reactNative, name, { value, writable: true })
    return value
  }
  Object.defineProperty(reactNative, name, { get: getOnce, configurable: true, enumerable: true })
}
