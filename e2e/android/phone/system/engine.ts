/** Takes from Node what the engine of Android phones lacks: whoever uses it fails here, too. */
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

/** What comes finally is called there, also where there is none: the promise fails then. */
const { finally: settle } = Promise.prototype
Promise.prototype.finally = function (run) {
  return settle.call(this, () => (run as () => void)())
}

export {}
