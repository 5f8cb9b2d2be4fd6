export type Permission = 'undetermined' | 'granted' | 'denied'

/** The phone of one walk: what it is like, what the player has set, and what the app had it do. */
export const device = {
  screen: { width: 412, height: 915 },
  /** The size of letters, as set in the system. */
  letters: 1,
  location: 'undetermined' as Permission,
  place: { latitude: 40.7, longitude: -74 },
  push: 'undetermined' as Permission,
  contacts: 'undetermined' as Permission,
  /** Whether the player lets the app see all of them, or only some. */
  sharesAllContacts: true,
  /** What came with the notification that the player tapped last. The system keeps it until told otherwise. */
  tapped: undefined as object | undefined,
  addressBook: [] as { phones: { number: string }[] }[],
  /** The system's own switch, above the permissions of each app. */
  isLocationOn: true,
  /** Calls whose connection is lost in the middle of the answer, as "POST http://…". */
  breaksOff: undefined as RegExp | undefined,
  /** Calls that nobody answers while this is set, as "POST http://…". */
  silence: undefined as RegExp | undefined,
  /** The calls that the service has been asked and hasn't answered yet. */
  underWay: new Set<object>(),
  /** The picture that the player chooses. Without one the system closes the app while they look for it. */
  photo: undefined as object | undefined,
  secrets: new Map<string, string>(),
  /** What the app had the phone do, in order. */
  log: [] as string[],
}
