/**
 * Derives the Jest project of these walks from the app's own, and overrides what differs. The
 * ignore patterns come from the Android preset, with `yoga-layout` added to the packages that are
 * transformed. The setup files run in the order listed, before the test framework is installed.
 */
const { transformIgnorePatterns } = require('jest-expo/android/jest-preset')
/**
 * Taken by position: the app must stay first in `projects`.
 */
const [app] = require('../../jest.config').projects

/** Runs the whole app in Node as on Android. Each test file has a simulated phone of its own. */
module.exports = {
  ...app,
  displayName: 'android',
  rootDir: '../..',
  testMatch: ['<rootDir>/e2e/android/*.walk.tsx'],
  testPathIgnorePatterns: ['/node_modules/'],
  transformIgnorePatterns: transformIgnorePatterns.map(pattern =>
    pattern.replace('(?!(', '(?!(yoga-layout|'),
  ),
  globalSetup: '<rootDir>/e2e/android/startService.ts',
  setupFiles: [
    '<rootDir>/scripts/jest/performanceNow.js',
    '<rootDir>/scripts/jest/reactNative.js',
    '<rootDir>/e2e/android/phone/system/clock.ts',
    '<rootDir>/e2e/android/phone/system/engine.ts',
    'react-native-gesture-handler/jestSetup',
    '<rootDir>/e2e/android/phone/system/network.ts',
    '<rootDir>/e2e/android/phone/system/expoModules.ts',
    '<rootDir>/e2e/android/phone/system/reactNative.ts',
    '<rootDir>/e2e/android/phone/system/libraries.ts',
  ],
  setupFilesAfterEnv: ['<rootDir>/e2e/android/eachWalk.ts'],
}
