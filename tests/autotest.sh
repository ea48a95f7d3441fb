#!/usr/bin/env bash
# The game plays itself without a window, on a fresh data folder. Prints a line for each task; exit code 0 when all are done.
set -euo pipefail
root=$(cd "$(dirname "$0")/.." && pwd)

usage() {
  cat <<'HELP'
tests/autotest.sh [options] [options of the game, such as --config FILE or --aspect 3:4]
  --lesson N         this lesson, also an unpublished one; without it every published lesson
  --task ID[,ID...]  only these tasks, of the sampler (1000) unless --lesson names another
  --level L          the difficulty, 0 to 3; 1 without it
  --language CODE    another language than that of a first start, such as es
  --shots DIR        keep a picture of each task at its start, and when it is solved or stuck
  --log FILE         keep the game's log
  --no-build         use the program as it was built last (Release)
HELP
}

work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
command=autotest log=$work/log build=yes game=()
while [ $# -gt 0 ]; do
  case $1 in
    --lesson | --task | --level | --language | --shots) command+=" $1 \"${2:?$1 lacks its value}\""; shift ;;
    --log) log=${2:?$1 lacks its value}; shift ;;
    --config) [ -r "${2:-}" ] || { echo "--config needs a file that can be read" >&2; exit 1; }; game+=("$1" "$2"); shift ;;
    --no-build) build=no ;;
    --help | -h) usage; exit ;;
    *) game+=("$1") ;;
  esac
  shift
done

if [ $build = yes ]; then
  dotnet build "$root/src/Game" -c Release --nologo -v quiet > "$work/build" 2>&1 || { cat "$work/build" >&2; exit 1; }
fi
echo "$command" > "$work/autotest.play"
"$root/src/Game/bin/Release/net10.0/Quendrix" --headless --data "$work/data" --play "$work/autotest.play" ${game[@]+"${game[@]}"} 2> "$log" |
  tee "$work/lines" && exit
# Shows why it failed: the first exceptions with their stacks, or the end of the log when the run broke off.
if grep -q 'tasks done$' "$work/lines"; then grep -m 3 -A 6 '^Exception' "$log" >&2 || true; else tail -n 20 "$log" >&2; fi
exit 1
