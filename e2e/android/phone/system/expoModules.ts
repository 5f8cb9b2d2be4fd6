/**
 * Mocks of the native modules of Expo's libraries, which behave like their Kotlin code. The JavaScript of
 * the libraries runs unchanged. A new library with a native module needs an entry here.
 */
import { createHash, randomUUID } from 'node:crypto'
import { device, type Permission } from '../device'

const logCall = (entry: string) => void device.log.push(entry)
/**
 * For modules whose events never fire in the tests. Callers still get a subscription that they can
 * remove.
 */
const NO_EVENTS = {
  addListener: () => ({ remove() {} }),
  removeListener() {},
  removeListeners() {},
}

/** The player grants every permission that the system asks for. */
const permission = (name: 'location' | 'push' | 'contacts') => ({
  // Reads the device on each call, so a test can change the permission while the app runs.
  read: async () => permissionResponse(device[name]),
  ask: async () => {
    // Only an undecided permission changes. After `denied`, asking again returns `denied` with
    // `canAskAgain: false`, without granting anything.
    if (device[name] === 'undetermined') device[name] = 'granted'
    return permissionResponse(device[name])
  },
})

const permissionResponse = (status: Permission) => ({
  status,
  granted: status === 'granted',
  canAskAgain: status !== 'denied',
  accessPrivileges: device.sharesAllContacts ? 'all' : 'limited',
})

/** The event that the system sends when the player taps a notification. */
export const notificationTap = (data: object, identifier = 'tapped') => ({
  notification: { request: { identifier, content: { data } } },
})

/**
 * The keys are the names that the libraries pass to `requireNativeModule`. Functions read `device`
 * when they are called, so its current state counts, not the state at load time.
 */
const modules: Record<string, object> = {
  ExpoClipboard: { setStringAsync: async () => true },
  ExpoCrypto: {
    randomUUID,
    // Ignores the requested algorithm: the result is always SHA-256 in hex.
    digestStringAsync: async (_algorithm: string, text: string) =>
      createHash('sha256').update(text).digest('hex'),
  },
  ExpoContactsNext: {
    // The library extends this class.
    Contact: Object.assign(class {}, { getAllDetails: async () => device.addressBook }),
    getPermissionsAsync: permission('contacts').read,
    requestPermissionsAsync: permission('contacts').ask,
  },
  ExpoSecureStore: {
    // A missing key gives `null`, not `undefined`.
    getValueWithKeyAsync: async (key: string) => device.secureStore.get(key) ?? null,
    // The value comes before the key here, unlike in `Map.set`.
    setValueWithKeyAsync: async (value: string, key: string) =>
      void device.secureStore.set(key, value),
    deleteValueWithKeyAsync: async (key: string) => void device.secureStore.delete(key),
  },
  ExpoLocation: {
    getForegroundPermissionsAsync: permission('location').read,
    requestForegroundPermissionsAsync: permission('location').ask,
    hasServicesEnabledAsync: async () => device.isLocationOn,
    getCurrentPositionAsync: async () => ({ coords: device.position }),
    // The address is the same for every position.
    reverseGeocodeAsync: async () => [
      { name: '1', streetNumber: '1', street: 'Pier Road', city: 'New York', region: 'New York' },
    ],
  },
  ExpoNotificationPermissionsModule: {
    getPermissionsAsync: permission('push').read,
    requestPermissionsAsync: permission('push').ask,
  },
  ExpoNotificationChannelManager: {
    setNotificationChannelAsync: async (id: string) => logCall(`made channel ${id}`),
  },
  ExpoNotificationPresenter: {
    ...NO_EVENTS,
    dismissAllNotificationsAsync: async () => logCall('dismissed notifications'),
  },
  ExpoBadgeModule: { setBadgeCountAsync: async (count: number) => logCall(`set badge ${count}`) },
  NotificationsServerRegistrationModule: { getRegistrationInfoAsync: async () => null },
  ExpoPushTokenManager: NO_EVENTS,
  ExpoNotificationsEmitter: {
    ...NO_EVENTS,
    // Returns the same tap on every call until the app clears it.
    getLastNotificationResponse: () =>
      device.tappedNotification ? notificationTap(device.tappedNotification) : null,
    clearLastNotificationResponse: () => {
      device.tappedNotification = undefined
    },
  },
  ExpoNotificationsHandlerModule: NO_EVENTS,
  ExpoNotificationScheduler: NO_EVENTS,
  ExpoNotificationCategoriesModule: NO_EVENTS,
  ExpoNotificationChannelGroupManager: NO_EVENTS,
  ExpoBackgroundNotificationTasksModule: NO_EVENTS,
  ExponentImagePicker: {
    // Without a photo, the promise stays pending, as if the picker were still open. A test has to
    // set `device.photo` before the app calls this.
    launchImageLibraryAsync: () =>
      new Promise(resolve => {
        if (device.photo) resolve({ canceled: false, assets: [device.photo] })
      }),
    // Hands out the photo once: it is taken from the device first, so a second call gives `null`.
    // `launchImageLibraryAsync` leaves it in place.
    getPendingResultAsync: async () => {
      const { photo } = device
      device.photo = undefined
      return photo ? { canceled: false, assets: [photo] } : null
    },
  },
  ExpoNetwork: NO_EVENTS,
  ExpoUpdates: { ...NO_EVENTS, isEnabled: false, isEmbeddedLaunch: true },
  ExpoWebBrowser: {
    // Resolves as soon as the address is logged, without waiting for the browser to close.
    openBrowserAsync: async (url: string) => {
      logCall(`opened ${url}`)
      return { type: 'opened' }
    },
  },
  ExpoHaptics: { impactAsync: async () => undefined, notificationAsync: async () => undefined },
  ExpoSplashScreen: {
    preventAutoHideAsync: async () => true,
    hide: () => logCall('hid the splash screen'),
  },
}

/** Only the Expo Go client has this module, and the app isn't run in it. */
const EXPO_GO = 'ExpoGo'

/**
 * Changes the mocked module object in place, so whoever requires it later gets these functions.
 * Code that has already copied the old ones out of it keeps them.
 */
const core = jest.requireMock('expo-modules-core')
/**
 * The originals have to be saved before they are replaced. Otherwise the fallbacks below would
 * call themselves endlessly.
 */
const { requireNativeModule, requireOptionalNativeModule } = core
// An entry in `modules` wins over the existing mock, which still answers for all other names.
core.requireNativeModule = (name: string) => {
  if (name === EXPO_GO) throw new Error(`Cannot find native module '${name}'`)
  return modules[name] ?? requireNativeModule(name)
}
// Where the function above throws for `ExpoGo`, this one returns `null`, which tells the caller
// that the module is absent.
core.requireOptionalNativeModule = (name: string) =>
  name === EXPO_GO ? null : (modules[name] ?? requireOptionalNativeModule(name))
