import { updateTerms } from './updateManifest'

test.each([
  [
    'the embedded app settings',
    { extra: { expoClient: { extra: { otaRequired: true, otaMessage: 'Now' } } } },
    { isRequired: true, message: 'Now', notes: [] },
  ],
  [
    'its own block without them, and only filled texts as notes',
    { extra: { otaMessage: 7, otaNotes: ['Faster boards', '', 3, '  '] } },
    { isRequired: false, message: '', notes: ['Faster boards'] },
  ],
  ['nothing', {}, { isRequired: false, message: '', notes: [] }],
])('an update speaks through %s', (_source, manifest, terms) => {
  expect(updateTerms(manifest)).toEqual(terms)
})
