const { transform } = require('jest-expo/android/jest-preset')

const alias = { '^@quorvex/(.*)$': '<rootDir>/$1' }

/** With the packages: whoever has neither begins anew. */
const cacheDirectory = `${__dirname}/node_modules/.cache/jest`

const runtime = require.resolve('./scripts/jest/Runtime')

const CODE = '\\.[jt]sx?$'
const [, babelOptions] = transform[CODE]

// Most players live west of Greenwich. There a day that is taken for UTC is the day before.
process.env.TZ = 'America/New_York'

module.exports = {
  // A busy machine is slow, not broken.
  testTimeout: 30_000,
  testSequencer: '<rootDir>/scripts/jest/longestFirst.js',
  projects: [
    {
      displayName: 'app',
      cacheDirectory,
      // Of the translated files, which the project of `e2e/android` shares.
      id: 'app',
      preset: 'jest-expo/android',
      runtime,
      resolver: 'react-native-worklets/jest/resolver.js',
      setupFiles: [
        '<rootDir>/scripts/jest/plainClock.js',
        '<rootDir>/scripts/jest/reactNative.js',
        'react-native-gesture-handler/jestSetup',
        '<rootDir>/jest.setup.js',
      ],
      transform: {
        ...transform,
        [CODE]: [
          require.resolve('./scripts/jest/babel'),
          { ...babelOptions, plugins: [require.resolve('./scripts/jest/requireAtOnce')] },
        ],
      },
      moduleNameMapper: {
        ...alias,
        // Toolbars of the system's own, which the app has none of: its router brings them along.
        '^@expo/ui/': '<rootDir>/scripts/jest/nothing.js',
        '^stacktrace-js$': '<rootDir>/scripts/jest/plainStack.js',
        '^(d3-.*)$': '<rootDir>/node_modules/$1/dist/$1.min.js',
        '^lucide-react-native/icons/(.*)$':
          '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
      },
      testPathIgnorePatterns: [
        '/node_modules/',
        '<rootDir>/service/',
        '<rootDir>/scripts/',
        '<rootDir>/e2e/',
        '<rootDir>/dist/',
      ],
      modulePathIgnorePatterns: ['<rootDir>/dist/', '<rootDir>/android/'],
    },
    {
      displayName: 'service',
      cacheDirectory,
      testEnvironment: 'node',
      testMatch: ['<rootDir>/service/**/*.test.ts', '<rootDir>/scripts/**/*.test.ts'],
      globalSetup: '<rootDir>/scripts/jest/bundleTypebox.js',
      moduleNameMapper: {
        ...alias,
        '^typebox$': '<rootDir>/node_modules/.cache/typebox/index.js',
        '^typebox/(.*)$': '<rootDir>/node_modules/.cache/typebox/$1.js',
      },
      runtime,
      transform: { '\\.m?[jt]s$': require.resolve('./scripts/jest/babel') },
      // This package only speaks import and export.
      transformIgnorePatterns: ['/node_modules/(?!cookie/)'],
    },
    '<rootDir>/e2e/android',
    '<rootDir>/e2e/figures',
  ],
}
