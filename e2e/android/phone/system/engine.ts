/**
 * Removes what Node has, but the JavaScript engine on Android lacks. Code that relies on
 * it then fails in these tests, too.
 */
const LACKING: [owner: object, names: string[]][] = [
  [Array.prototype, ['toSorted']],
  [
    Intl,
    [
      'DisplayNames',
      'ListFormat',
      'Locale',
      'PluralRules',
      'RelativeTimeFormat',
      'Segmenter',
      'supportedValuesOf',
    ],
  ],
  [Intl.DateTimeFormat.prototype, ['formatRange', 'formatRangeToParts']],
  [globalThis, ['FinalizationRegistry']],
]

for (const [owner, names] of LACKING) {
  for (const name of names) Reflect.deleteProperty(owner, name)
}

// On Android, `finally` calls its argument without checking it, so
// `finally(undefined)` rejects the promise.
const { finally: settle } = Promise.prototype
Promise.prototype.finally = function (run) {
  return settle.call(this, () => (run as () => void)())
}

export {}
