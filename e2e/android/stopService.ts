/**
 * Ends the process whose ID is in ANDROID_SERVICE_PID; without that variable, process.kill throws.
 */
export default function stopService() {
  process.kill(Number(process.env.ANDROID_SERVICE_PID))
}
