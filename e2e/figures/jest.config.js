const { transformIgnorePatterns } = require('jest-expo/android/jest-preset')
const [app] = require('../../jest.config').projects

/**
 * Compares the app's rules with those of the service: the amounts that players see must be those that the
 * ledger moves.
 */
module.exports = {
  ...app,
  displayName: 'figures',
  rootDir: '../..',
  testMatch: ['<rootDir>/e2e/figures/*.figures.ts'],
  testPathIgnorePatterns: ['/node_modules/'],
  transform: { ...app.transform, '\\.mjs$': 'babel-jest' },
  // These packages of the service are published only as ES modules, so Jest has to transform them.
  transformIgnorePatterns: transformIgnorePatterns.map(pattern =>
    pattern.replace('(?!(', '(?!(cookie|typebox|'),
  ),
}
