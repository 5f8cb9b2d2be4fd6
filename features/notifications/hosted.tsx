/** The bell, which the sidebar hosts. It draws nothing until the inbox is built. */
export function NotificationBell() {
  return null
}
