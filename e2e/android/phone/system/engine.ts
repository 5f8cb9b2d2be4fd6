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

export {}
