export type Permission = 'undetermined' | 'granted' | 'denied'

/** The simulated phone: its state, which tests change, and a log of what the app did with it. */
export const device = {
  screen: { width: 412, height: 915 },
  /** The font scale from the system's settings. */
  fontScale: 1,
  location: 'undetermined' as Permission,
  position: { latitude: 40.7, longitude: -74 },
  push: 'undetermined' as Permission,
  contacts: 'undetermined' as Permission,
  /** Whether the player shares all contacts with the app, or only some. */
  sharesAllContacts: true,
  /** The data of the notification that the player tapped last. The system keeps it until the app clears it. */
  tappedNotification: undefined as object | undefined,
  addressBook: [] as { phones: { number: string }[] }[],
  /** The system's location switch. The app also needs its own permission. */
  isLocationOn: true,
  /**
   * Requests whose connection breaks halfway through the response. Matches method
   * and URL, as in "POST http://…".
   */
  truncatedResponses: undefined as RegExp | undefined,
  /** Requests that get no response while this is set. Matches method and URL, as in "POST http://…". */
  unansweredRequests: undefined as RegExp | undefined,
  /** Requests that are in flight. */
  pendingRequests: new Set<object>(),
  /**
   * The picture that the player picks. While it is undefined, the picker never returns, as when Android
   * closes the app in the background.
   */
  photo: undefined as object | undefined,
  secureStore: new Map<string, string>(),
  /** The app's calls to the system, in order, such as "opened https://…". */
  log: [] as string[],
}
