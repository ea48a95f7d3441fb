#!/usr/bin/env bash
# Opens the game on a virtual screen, clicks with a real pointer, resizes the window and closes it.
set -euo pipefail
cd "$(dirname "$0")/.."

out=$(mktemp -d)
trap 'rm -rf "$out"' EXIT

cat > "$out/inside.sh" <<'INSIDE'
set -euo pipefail
out=$1
fail() { echo "window: $1"; cat "$out/log" 2>/dev/null || true; exit 1; }

openbox >/dev/null 2>&1 &
manager=$!
sleep 1
tests/Scenes/bin/Release/net10.0/Scenes window --aspect 9:16 --data "$out/data" > "$out/log" 2>&1 &
program=$!
# SDL may make its window twice, and xdotool ends with an X error when one closes during the search: it has to be found two times running.
id=
for _ in $(seq 120); do
  found=$(xdotool search --onlyvisible --name '^window$' 2>/dev/null | head -n 1) || true
  [ -n "$found" ] && [ "$found" = "$id" ] && break
  id=$found
  sleep 0.5
done
[ -n "$id" ] || fail "no window opened"
sleep 1
eval "$(xdotool getwindowgeometry --shell "$id")"
xdotool mousemove --window "$id" $((WIDTH / 2)) $((HEIGHT / 2)) click 1
timeout 30 sh -c "until grep -q 'clicked' '$out/log'; do sleep 0.2; done" || fail "a click in the middle did not arrive"
xdotool type --delay 50 'ark'
timeout 30 sh -c "until grep -q 'typed k' '$out/log'; do sleep 0.2; done" || fail "a typed letter did not arrive"
# Stopped as in a very long frame, it gets two clicks at once.
kill -STOP $program
xdotool click 1 sleep 0.2 click 1
kill -CONT $program
timeout 30 sh -c "until [ \$(grep -c 'clicked' '$out/log') -ge 3 ]; do sleep 0.2; done" || fail "of two clicks during a long frame one was lost"
xdotool windowsize --sync "$id" 800 500
sleep 0.5
# The picture is 281 wide now, in the middle: its left edge is at 260.
xdotool mousemove --window "$id" 400 250 click 1
timeout 30 sh -c "until [ \$(grep -c 'clicked' '$out/log') -ge 4 ]; do sleep 0.2; done" || fail "after resizing a click did not arrive"
xdotool mousemove --window "$id" 100 250 click 1
sleep 0.5
[ "$(grep -c 'clicked' "$out/log")" -eq 4 ] || fail "a click on the bar beside the picture hit something"
xdotool click --repeat 20 --delay 0 4
timeout 30 sh -c "until grep -q 'turned 2.0' '$out/log'; do sleep 0.2; done" || fail "of 20 quick notches of the wheel some were lost"
# A button that is let go over another window: the next click counts all the same.
tests/Scenes/bin/Release/net10.0/Scenes buttons --aspect 9:16 --data "$out/other" > "$out/other.log" 2>&1 &
other=$!
xdotool mousemove --window "$id" 400 250 mousedown 1
above=$(timeout 60 xdotool search --sync --onlyvisible --name '^buttons$' | head -n 1)
sleep 1
xdotool windowactivate --sync "$above" sleep 0.5 mouseup 1 sleep 0.5
xdotool windowactivate --sync "$id" mousemove --window "$id" 400 250 sleep 0.5 click 1
timeout 30 sh -c "until [ \$(grep -c 'clicked' '$out/log') -ge 5 ]; do sleep 0.2; done" || fail "the click after a release over another window was lost"
xdotool windowfocus --sync "$above" sleep 0.5 click 1
timeout 30 sh -c "until [ \$(grep -c 'clicked' '$out/log') -ge 6 ]; do sleep 0.2; done" || fail "the click that brings the focus back was lost"
xdotool windowfocus --sync "$above" sleep 0.5 click 3
timeout 30 sh -c "until grep -q 'pressed right' '$out/log'; do sleep 0.2; done" || fail "the right click that brings the focus back was lost"
kill $other
wait $other || true
# The window manager passes on late what it has seen first.
kill -STOP $manager
xdotool click 1 sleep 0.2 click 1
kill -CONT $manager
sleep 1
[ "$(grep -c 'clicked' "$out/log")" -eq 8 ] || fail "with a busy window manager two clicks did not count as two"
xdotool windowactivate --sync "$id" key --clearmodifiers alt+F4
for _ in $(seq 150); do kill -0 $program 2>/dev/null || break; sleep 0.1; done
kill -0 $program 2>/dev/null && fail "it did not close"
wait $program || fail "it closed with an error"
echo "window: opened, clicked, resized, closed"
INSIDE

# A screen that waits for a child costs next to nothing: under a tenth of one core.
cat > "$out/rest.sh" <<'REST'
tests/Scenes/bin/Release/net10.0/Scenes resting --aspect 9:16 --data "$1/data" > "$1/log" 2>&1 &
used() { awk '{ print $14 + $15 }' "/proc/$1/stat"; }
sleep 4
# At first it translates its methods in the background (FirstCalls), for as long as this machine needs.
for seconds in 4 8 12 16 20 24 28; do
  before=$(used $!)
  sleep 4
  share=$((($(used $!) - before) / 4))
  [ "$share" -lt 10 ] && break
done
kill $!
echo "window: after $seconds s a resting screen takes $share % of one core"
[ "$share" -lt 10 ]
REST

xvfb-run -a -s "-screen 0 1280x1024x24" bash "$out/rest.sh" "$out"
xvfb-run -a -s "-screen 0 1280x1024x24" bash "$out/inside.sh" "$out"

# The game itself, as a family meets it.
xvfb-run -a -s "-screen 0 1280x1024x24" src/Game/bin/Release/net10.0/Quendrix --data "$out/game" --play tests/Roads/first-start.play > "$out/log" 2>&1 ||
  { echo "window: the first start failed"; tail -20 "$out/log"; exit 1; }
grep "first screen came" "$out/log"
grep "selected Res" "$out/log" || { echo "window: no width was chosen for the pictures"; exit 1; }
