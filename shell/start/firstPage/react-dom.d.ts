/** The renderer that react-native-web stands on; only browsers have it. */
declare module 'react-dom' {
  export function flushSync(draw: () => void): void
}

declare module 'react-dom/client' {
  type Root = { render: (page: import('react').ReactNode) => void; unmount: () => void }
  export function createRoot(place: Element): Root
}
