/**
 * Removes what Node has, but the JavaScript engine on Android lacks. Code that relies on
 * it then fails in these tests, too.
 */
const MISSING_ON_ANDROID: [owner: object, names: string[]][] = [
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

for (const [owner, names] of MISSING_ON_ANDROID) {
  for (const name of names) Reflect.deleteProperty(owner, name)
}

// On Android, `finally` calls its argument without checking it, so `finally(undefined)` rejects the promise.
const { finally: originalFinally } = Promise.prototype
Promise.prototype.finally = function (run) {
  return originalFinally.call(this, () => (run as () => void)())
}

export {}
