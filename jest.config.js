const { transform } = require('jest-expo/android/jest-preset')

const alias = { '^@quorvex/(.*)$': '<rootDir>/$1' }

/** Inside `node_modules`, so that the cache is kept or deleted together with the packages. */
const cacheDirectory = `${__dirname}/node_modules/.cache/jest`

const runtime = require.resolve('./scripts/jest/Runtime')

const CODE = '\\.[jt]sx?$'
const [, babelOptions] = transform[CODE]

// A time zone west of Greenwich, as most players have. There, a date that is wrongly read as UTC turns into
// the day before, so that tests notice it.
process.env.TZ = 'America/New_York'

module.exports = {
  // Long enough for a machine whose cores are all busy.
  testTimeout: 30_000,
  testSequencer: '<rootDir>/scripts/jest/slowestFirst.js',
  projects: [
    {
      displayName: 'app',
      cacheDirectory,
      // Names the cache of compiled files. The project in `e2e/android` has the same id, so that both share
      // it.
      id: 'app',
      preset: 'jest-expo/android',
      runtime,
      resolver: 'react-native-worklets/jest/resolver.js',
      setupFiles: [
        '<rootDir>/scripts/jest/performanceNow.js',
        '<rootDir>/scripts/jest/reactNative.js',
        'react-native-gesture-handler/jestSetup',
        '<rootDir>/jest.setup.js',
      ],
      transform: {
        ...transform,
        [CODE]: [
          require.resolve('./scripts/jest/babel'),
          { ...babelOptions, plugins: [require.resolve('./scripts/jest/importToRequire')] },
        ],
      },
      moduleNameMapper: {
        ...alias,
        // The router imports these native toolbars, but the app doesn't use them.
        '^@expo/ui/': '<rootDir>/scripts/jest/emptyModule.js',
        '^stacktrace-js$': '<rootDir>/scripts/jest/stackTrace.js',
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
      // `cookie` has to be compiled, because it is published only as ES modules.
      transformIgnorePatterns: ['/node_modules/(?!cookie/)'],
    },
    '<rootDir>/e2e/android',
    '<rootDir>/e2e/figures',
  ],
}
