#!/bin/sh
# Linux divides CPU time between process sessions, and each browser starts one. At normal priority, ten browsers
# would leave a tenth of the CPU time to all other checks together.
{ echo 10 >/proc/self/autogroup; } 2>/dev/null
exec "$CHROMIUM" "$@"
