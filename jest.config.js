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
      transform: { '\\.[jt]s$': 'babel-jest' },
      // Fastify's test calls read cookies with a package that only speaks import and export.
      transformIgnorePatterns: ['/node_modules/(?!cookie/)'],
    },
    '<rootDir>/e2e/android',
  ],
}
