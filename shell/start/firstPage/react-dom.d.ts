/** The types of the browser's React renderer, as far as the first page needs them. */
declare module 'react-dom' {
  export function flushSync(draw: () => void): void
}

declare module 'react-dom/client' {
  type Root = { render: (page: import('react').ReactNode) => void; unmount: () => void }
  export function createRoot(place: Element): Root
}
