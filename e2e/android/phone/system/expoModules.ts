/**
 * Mocks of the native modules of Expo's libraries, which behave like their Kotlin code. The JavaScript of
 * the libraries runs unchanged. A new library with a native module needs an entry here.
 */
import { createHash, randomUUID } from 'node:crypto'
import { device, type Permission } from '../device'

const done = (deed: string) => void device.log.push(deed)
const silent = { addListener: () => ({ remove() {} }), removeListener() {}, removeListeners() {} }

/** The player grants every permission that the system asks for. */
const permission = (name: 'location' | 'push' | 'contacts') => ({
  read: async () => told(device[name]),
  ask: async () => {
    if (device[name] === 'undetermined') device[name] = 'granted'
    return told(device[name])
  },
})

const told = (status: Permission) => ({
  status,
  granted: status === 'granted',
  canAskAgain: status !== 'denied',
  accessPrivileges: device.sharesAllContacts ? 'all' : 'limited',
})

/** The event that the system sends when the player taps a notification. */
export const tapOn = (data: object, identifier = 'tapped') => ({
  notification: { request: { identifier, content: { data } } },
})

const modules: Record<string, object> = {
  ExpoClipboard: { setStringAsync: async () => true },
  ExpoCrypto: {
    randomUUID,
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
    getValueWithKeyAsync: async (key: string) => device.secrets.get(key) ?? null,
    setValueWithKeyAsync: async (value: string, key: string) => void device.secrets.set(key, value),
    deleteValueWithKeyAsync: async (key: string) => void device.secrets.delete(key),
  },
  ExpoLocation: {
    getForegroundPermissionsAsync: permission('location').read,
    requestForegroundPermissionsAsync: permission('location').ask,
    hasServicesEnabledAsync: async () => device.isLocationOn,
    getCurrentPositionAsync: async () => ({ coords: device.place }),
    reverseGeocodeAsync: async () => [
      { name: '1', streetNumber: '1', street: 'Pier Road', city: 'New York', region: 'New York' },
    ],
  },
  ExpoNotificationPermissionsModule: {
    getPermissionsAsync: permission('push').read,
    requestPermissionsAsync: permission('push').ask,
  },
  ExpoNotificationChannelManager: {
    setNotificationChannelAsync: async (id: string) => done(`made channel ${id}`),
  },
  ExpoNotificationPresenter: {
    ...silent,
    dismissAllNotificationsAsync: async () => done('dismissed notifications'),
  },
  ExpoBadgeModule: { setBadgeCountAsync: async (count: number) => done(`set badge ${count}`) },
  NotificationsServerRegistrationModule: { getRegistrationInfoAsync: async () => null },
  ExpoPushTokenManager: silent,
  ExpoNotificationsEmitter: {
    ...silent,
    getLastNotificationResponse: () => (device.tapped ? tapOn(device.tapped) : null),
    clearLastNotificationResponse: () => {
      device.tapped = undefined
    },
  },
  ExpoNotificationsHandlerModule: silent,
  ExpoNotificationScheduler: silent,
  ExpoNotificationCategoriesModule: silent,
  ExpoNotificationChannelGroupManager: silent,
  ExpoBackgroundNotificationTasksModule: silent,
  ExponentImagePicker: {
    launchImageLibraryAsync: () =>
      new Promise(resolve => {
        if (device.photo) resolve({ canceled: false, assets: [device.photo] })
      }),
    getPendingResultAsync: async () => {
      const { photo } = device
      device.photo = undefined
      return photo ? { canceled: false, assets: [photo] } : null
    },
  },
  ExpoNetwork: silent,
  ExpoUpdates: { ...silent, isEnabled: false, isEmbeddedLaunch: true },
  ExpoWebBrowser: {
    openBrowserAsync: async (address: string) => {
      done(`opened ${address}`)
      return { type: 'opened' }
    },
  },
  ExpoHaptics: { impactAsync: async () => undefined, notificationAsync: async () => undefined },
  ExpoSplashScreen: {
    preventAutoHideAsync: async () => true,
    hide: () => done('hid the splash screen'),
  },
}

/** Only the Expo Go client has this module, and the app isn't run in it. */
const ABSENT = 'ExpoGo'

const core = jest.requireMock('expo-modules-core')
const { requireNativeModule, requireOptionalNativeModule } = core
core.requireNativeModule = (name: string) => {
  if (name === ABSENT) throw new Error(`Cannot find native module '${name}'`)
  return modules[name] ?? requireNativeModule(name)
}
core.requireOptionalNativeModule = (name: string) =>
  name === ABSENT ? null : (modules[name] ?? requireOptionalNativeModule(name))
