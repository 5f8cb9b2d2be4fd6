#!/bin/sh
# Linux shares its cores out among sessions, not processes, and each browser begins one of its own: ten of them
# would leave a tenth to all that runs beside them.
{ echo 10 >/proc/self/autogroup; } 2>/dev/null
exec "$CHROMIUM" "$@"
