const alias = { '^@quorvex/(.*)$': '<rootDir>/$1' }

module.exports = {
  projects: [
    {
      displayName: 'app',
      preset: 'jest-expo/android',
      resolver: 'react-native-worklets/jest/resolver.js',
      setupFiles: ['react-native-gesture-handler/jestSetup', '<rootDir>/jest.setup.js'],
      moduleNameMapper: {
        ...alias,
        '^(d3-.*)$': '<rootDir>/node_modules/$1/dist/$1.min.js',
        '^lucide-react-native/icons/(.*)$':
          '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
      },
      testPathIgnorePatterns: [
        '/node_modules/',
        '<rootDir>/service/',
        '<rootDir>/e2e/',
        '<rootDir>/dist/',
      ],
      modulePathIgnorePatterns: ['<rootDir>/dist/', '<rootDir>/android/'],
    },
    {
      displayName: 'service',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/service/**/*.test.ts', '<rootDir>/scripts/**/*.test.ts'],
      moduleNameMapper: alias,
      transform: { '\\.m?[jt]s$': 'babel-jest' },
      // These packages only speak import and export.
      transformIgnorePatterns: ['/node_modules/(?!(cookie|typebox)/)'],
    },
    '<rootDir>/e2e/android',
  ],
}
