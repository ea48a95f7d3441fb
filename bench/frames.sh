#!/usr/bin/env bash
# The game plays a lesson in a window on software OpenGL, several times, each from a new data folder. Prints how long the longest
# frame of each task took in every round, and the average work of a frame, and marks those that were above the limit in all rounds:
# 100 ms from the end of the task before until this one stands, 50 ms while it is played.
# Use a machine that does nothing else. A long frame that doesn't come back is the computer's: a virtual machine is sometimes
# without one of its processors for a moment.
#   bench/frames.sh LESSON [--task ID,ID] [--level L]
#   ROUNDS=3     PROGRAM=out/Quendrix-linux-x64/Quendrix measures the package
set -euo pipefail
cd "$(dirname "$0")/.."

lesson=${1:?which lesson?}
shift
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
# The program prepares itself while a child looks at the home screen, and at the lesson's first page.
cat > "$work/frames.play" <<END
wait 8
link "#///$lesson"
wait 5
frames
autotest --lesson $lesson $*
END
status=0
for round in $(seq "${ROUNDS:-3}"); do
  xvfb-run -a -s "-screen 0 1280x1024x24" "${PROGRAM:-src/Game/bin/Release/net10.0/Quendrix}" \
    --data "$work/data$round" --play "$work/frames.play" > "$work/tasks" 2> "$work/log$round" ||
    { status=1; grep -v 'done$\|no demonstration$' "$work/tasks" >&2 || tail -n 1 "$work/log$round" >&2; }
done
awk -F ', the longest ' '
  FNR == 1 { round++ }
  /^Task .* frames, / {
    span = $1; sub(/: [0-9]+ frames.*/, "", span)
    if (!(span in known)) { known[span]; order[++spans] = span }
    if ($2 + 0 > longest[span, round]) longest[span, round] = $2 + 0
    match($1, /[0-9.]+ ms of work/); work[span] += substr($1, RSTART) + 0; rounds[span]++
  }
  END {
    for (i = 1; i <= spans; i++) {
      span = order[i]; limit = span ~ /opening$/ ? 100 : 50; times = ""; slow = 1
      for (r = 1; r <= round; r++) { times = times " " longest[span, r] + 0; slow = slow && longest[span, r] > limit }
      count += slow
      printf "%s%s:%s ms, on average %.1f\n", slow ? "! " : "  ", span, times, work[span] / rounds[span]
    }
    print count + 0, "above the limit"
    exit count > 0
  }' "$work"/log*
exit $status
