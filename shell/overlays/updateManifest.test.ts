/*
 * Checks `updateTerms` with nested app settings, with terms directly in `extra`, and with an empty
 * manifest. The second case also holds numbers where text belongs, which must be dropped and not
 * converted.
 */
import { updateTerms } from './updateManifest'

test.each([
  [
    'an update’s terms are read from the app settings in its manifest',
    { extra: { expoClient: { extra: { otaRequired: true, otaMessage: 'Now' } } } },
    { isRequired: true, message: 'Now', notes: [] },
  ],
  [
    'without app settings, the terms come from the manifest’s own `extra`, without empty notes',
    { extra: { otaMessage: 7, otaNotes: ['Faster boards', '', 3, '  '] } },
    { isRequired: false, message: '', notes: ['Faster boards'] },
  ],
  ['an update without any terms is optional', {}, { isRequired: false, message: '', notes: [] }],
])('%s', (_promise, manifest, terms) => {
  expect(updateTerms(manifest)).toEqual(terms)
})
