#!/usr/bin/env bash
# Pictures of tasks of the sampler at their start, half way and solved, in three shapes and both editions; one sheet a task.
# Usage: tests/shots.sh TASK_IDS FOLDER, for example tests/shots.sh 1,4 out/shots. Build tests/Play.Tests in Release first.
# With TEXTS=long in the environment, titles and answers are long German and Russian ones.
set -euo pipefail
[ $# = 2 ] || { sed -n '2,4s/^# //p' "$0"; exit 2; }
mkdir -p "$2"
folder=$(cd "$2" && pwd)
status=0
TASKS=$1 SHOTS=$folder "$(dirname "$0")/Play.Tests/bin/Release/net10.0/Play.Tests" -class "*TaskPictures" -explicit only -noLogo || status=$?

cd "$folder"
for task in ${1//,/ }; do
    row() { convert "$@" -resize x420 -bordercolor white -border 3 +append miff:-; }
    { for edition in partner main; do row "$task-$edition"-{9x16,3x4}-?.png; done
      for edition in partner main; do row "$task-$edition"-16x9-?.png | convert - -resize 80% miff:-; done; } | convert - -append "task-$task.png"
    echo "$folder/task-$task.png"
done
exit $status
