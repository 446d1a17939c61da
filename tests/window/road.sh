#!/usr/bin/env bash
# Plays a short road in a real window with a real mouse, as a player does: login, a talk, a purchase,
# a ferry. Each step waits for what the client says of itself, never for a time.
set -euo pipefail
cd "$(dirname "$0")/../.."
work=$(mktemp -d)
log=$work/client.log
beside=()
end() {
  local result=$?
  [ $result = 0 ] || { echo "The road ended at: ${step:-its beginning}"; tail -n 40 "$log" 2>/dev/null; }
  kill "${beside[@]}" 2>/dev/null || true
  wait 2>/dev/null || true
  rm -rf "$work"
}
trap end EXIT
trap 'exit 130' INT TERM HUP

# The first line that a program which goes on running writes.
first_line_of() {
  local file=$1
  until [ -s "$file" ]; do
    kill -0 "${beside[-1]}" || exit 1
    sleep 0.1
  done
  head -n 1 "$file"
}
Xvfb -displayfd 3 -screen 0 1280x720x24 -nolisten tcp 3>"$work/display" 2>"$work/screen.log" &
beside+=($!)
DISPLAY=:$(first_line_of "$work/display")
export DISPLAY XDG_DATA_HOME=$work/home SDL_AUDIODRIVER=dummy
game=$PWD/build/check/sample-game
build/bin/practice-server --port=0 --land="$game" --monsters=0 --crowd=0 >"$work/server" 2>&1 &
beside+=($!)
address=$(first_line_of "$work/server")
mkfifo "$work/commands"
build/bin/tornvale -pk2dir "$game" -fakeregions "Here@${address##* }" -devcmd "$work/commands" \
  >"$log" 2>&1 &
client=$!
beside+=("$client")
exec 4>"$work/commands"

# What the console answers to a command: "ok ..." or "fail: ...".
ask() {
  local seen reply
  seen=$(wc -l <"$log")
  echo "$*" >&4
  until reply=$(tail -n +$((seen + 1)) "$log" | grep -a -m 1 -F "DEVCMD $* -> "); do
    kill -0 "$client" || { echo "The client has ended"; exit 1; }
    sleep 0.1
  done
  echo "${reply#* -> }"
}
# Until the answer to the first fits the second.
until_answers() {
  step="$1 -> $2"
  until [[ $(ask "$1") =~ $2 ]]; do sleep 0.2; done
}
press() {
  local found x y
  until_answers "where $1" "^ok"
  read -r found x y < <(ask "where $1")
  [ "$found" != ok ] || xdotool mousemove "$x" "$y" click 1
}
# A click may meet what is still moving: then it is tried again.
press_until() {
  local tries
  while :; do
    press "$1"
    step="$1, then $2 -> $3"
    for tries in {1..20}; do
      [[ $(ask "$2") =~ $3 ]] && return
      sleep 0.2
    done
  done
}

stands() { grep -a -c "The world stood after" "$log" || true; }

press id
xdotool type ben
press pw
xdotool type ben
press_until connect state "client CharacterSelection"
# His one character stands in the middle.
until [[ $(ask "where start") =~ ^ok ]]; do xdotool mousemove 632 420 click 1; done
press_until start state "in world True"
until [ "$(stands)" = 1 ]; do ask state >/dev/null; done

press_until "body NPC_CH_SMITH" state "npc window open"
press_until "option:1 Npc" "where slot:0 Store" "^ok"
press_until "slot:0 Store" "where key:15 NumberBox" "^ok"
press_until "key:15 NumberBox" state "gold 28680"
press_until "close Store" "where close Store" "^fail"
press_until "close Inventory" "where close Inventory" "^fail"

press_until "body STORE_CH_FERRY" state "npc window open"
press_until "option:0 Npc" npcmenu "Long Sands"
press "option:0 Npc"
step="the ferry to the Long Sands"
until [ "$(stands)" = 2 ]; do ask state >/dev/null; done
echo "The road in a real window: login, talk, purchase and ferry"
