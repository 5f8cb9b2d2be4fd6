/**
 * React Native's Jest preset mocks this with a `jest.fn`, which records every call. React calls it for every
 * component that it renders.
 */
globalThis.performance.now = () => Date.now()
