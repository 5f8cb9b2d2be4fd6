const reactNative = require('react-native')

/**
 * React Native's exports are getters that call `require` each time. That is slow in Jest, and happens for
 * every component that a test renders. These getters call it once and keep the result.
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
