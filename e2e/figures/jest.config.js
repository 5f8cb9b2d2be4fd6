const { transformIgnorePatterns } = require('jest-expo/android/jest-preset')
const [app] = require('../../jest.config').projects

/** The app's rules beside the service's: what players are told has to be what the ledger moves. */
module.exports = {
  ...app,
  displayName: 'figures',
  rootDir: '../..',
  testMatch: ['<rootDir>/e2e/figures/*.figures.ts'],
  testPathIgnorePatterns: ['/node_modules/'],
  transform: { ...app.transform, '\\.mjs$': 'babel-jest' },
  // These packages of the service only speak import and export.
  transformIgnorePatterns: transformIgnorePatterns.map(pattern =>
    pattern.replace('(?!(', '(?!(cookie|typebox|'),
  ),
}
