#!/usr/bin/env bash
# Two games in real windows on virtual screens register, join one room and see each other's message.
# Usage: tests/chat.sh FOLDER [PORT]. FOLDER gets a picture and a log of each. Build tests/Game.Tests in Release first.
set -euo pipefail
[ $# -ge 1 ] || { sed -n '2,3s/^# //p' "$0"; exit 2; }
root=$(cd "$(dirname "$0")/.." && pwd) port=${2:-18733} work=$(mktemp -d)
mkdir -p "$1" "$work/content"
out=$(cd "$1" && pwd)
"$root/tests/ContentServer/bin/Release/net10.0/ContentServer" "$work/content" "$port" >"$work/server.log" &
trap "kill $!; rm -rf '$work'" EXIT
echo "{ \"edition\": \"main\", \"packageId\": \"quendrix.debug\", \"hosts\": { \"cloud\": \"localhost:$port\" } }" >"$work/quendrix.json"

# Arguments: the child's own name, and that of the other.
play() {
    local password=$RANDOM-$RANDOM-$RANDOM-word
    cat >"$work/$1.play" <<ROAD
pref EnableChat 1
link "#///1,3"
until "Chat" 30
wait 2
tap "Chat"
wait 1
tap "ChatSettings"
wait 1
tap "RegisterButton"
wait 0.5
tap "LoginInput"
type $1@example.org
tap "PassInput"
type $password
tap "Pass2Input"
type $password
tap "ButtonOk"
until "verification" 30
wait 8
tap "LoginInput"
type $1
tap "ButtonOk"
wait 1
tap "QenInputText"
type Bible
tap "ConfirmButton"
until "Bible stories" 20
tap "Bible stories"
until "JoinButton" 20
tap "JoinButton"
until "QenInputText" 20
tap "QenInputText"
type Hello from $1
tap "ConfirmButton"
until "Hello from $2" 60
wait 1
shot $out/$1.png
ROAD
    timeout 180 xvfb-run -a "$root/src/Game/bin/Release/net10.0/Quendrix" --data "$work/$1" --config "$work/quendrix.json" \
        --play "$work/$1.play" >"$out/$1.log" 2>&1
}

play Ann Ben &
ann=$!
# Two virtual screens that start at the same moment may take the same number.
sleep 2
play Ben Ann
wait $ann
echo "Ann and Ben have seen each other's message."
