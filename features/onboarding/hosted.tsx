/** The welcome tour, which the shell hosts. It draws nothing until it is built. */
export function WelcomeTourHost() {
  return null
}
