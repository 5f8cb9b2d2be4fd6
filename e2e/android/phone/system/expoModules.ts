/**
 * The native halves of Expo's libraries, as their Kotlin sources behave. What the libraries do in
 * JavaScript runs as it is. A new library gets a line here.
 */
import { createHash, randomUUID } from 'node:crypto'
import { device, type Permission } from '../device'

const done = (deed: string) => void device.log.push(deed)
const silent = { addListener: () => ({ remove() {} }), removeListener() {}, removeListeners() {} }

/** The player says yes to whatever the system asks. */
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

/** What the system tells of a tap on a notification. */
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
    // The library makes a class of its own from it.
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

/** The app is a build of its own, not the ready-made client. */
const ABSENT = 'ExpoGo'

const core = jest.requireMock('expo-modules-core')
const { requireNativeModule, requireOptionalNativeModule } = core
core.requireNativeModule = (name: string) => {
  if (name === ABSENT) throw new Error(`Cannot find native module '${name}'`)
  return modules[name] ?? requireNativeModule(name)
}
core.requireOptionalNativeModule = (name: string) =>
  name === ABSENT ? null : (modules[name] ?? requireOptionalNativeModule(name))
