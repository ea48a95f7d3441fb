#!/usr/bin/env bash
# The game plays itself in a window on software OpenGL. Prints the frame times of each task, and marks those above the limits:
# 100 ms from the end of the task before until this one stands, 50 ms while it is played. Use a machine that does nothing else.
#   bench/frames.sh [--lesson N] [--task ID,ID] [--level L]       PROGRAM=out/Quendrix-linux-x64/Quendrix measures the package
set -euo pipefail
cd "$(dirname "$0")/.."

work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
status=0
# The wait lets the program prepare itself, as it does while a child looks at the first screen.
printf 'wait 8\nframes\nautotest %s\n' "$*" > "$work/frames.play"
xvfb-run -a -s "-screen 0 1280x1024x24" "${PROGRAM:-src/Game/bin/Release/net10.0/Quendrix}" --data "$work/data" --play "$work/frames.play" \
  > "$work/tasks" 2> "$work/log" || { status=1; grep -v 'done$\|no demonstration$' "$work/tasks" >&2 || tail -n 1 "$work/log" >&2; }
awk -F 'the longest ' '/^Task .* frames, / { slow = $2 + 0 > (/opening:/ ? 100 : 50); count += slow; print (slow ? "! " : "  ") $0 }
  END { print count + 0, "above the limit"; exit count > 0 }' "$work/log"
exit $status
