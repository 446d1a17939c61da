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
  [ $result = 0 ] || {
    echo "The road ended at: ${step:-its beginning}"
    tail -n 40 "$work"/*.log
  }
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
build/bin/practice-server --port=0 --land="$game" --monsters=0 --crowd=0 >"$work/server.log" 2>&1 &
beside+=($!)
address=$(first_line_of "$work/server.log")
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
# One click, if the control shows.
press() {
  local found x y
  kill -0 "$client" # else the road ends here
  read -r found x y < <(ask "where $1")
  [ "$found" != ok ] || xdotool mousemove "$x" "$y" click 1
}
# Clicks on the first until the answer to the second fits the third: a click may meet what is still
# moving, and on a busy machine an answer comes when the control has gone.
press_until() {
  step="$1, then $2 -> $3"
  while :; do
    press "$1"
    for _ in {1..20}; do
      [[ $(ask "$2") =~ $3 ]] && return
      sleep 0.2
    done
  done
}

# Until that many have stood.
wait_for_world() {
  step="world $1"
  until [ "$(grep -a -c "The world stood after" "$log")" = "$1" ]; do
    kill -0 "$client"
    sleep 0.2
  done
}

step="the login"
until [[ $(ask "where connect") =~ ^ok ]]; do kill -0 "$client"; done
until [[ $(ask state) =~ "client CharacterSelection" ]]; do
  for field in id pw; do
    press $field
    xdotool key ctrl+a
    xdotool type ben
  done
  press connect
  for _ in {1..50}; do
    [[ $(ask state) =~ "client CharacterSelection" ]] && break
    sleep 0.2
  done
done
# His one character stands in the middle.
until [[ $(ask "where start") =~ ^ok ]]; do
  kill -0 "$client"
  xdotool mousemove 632 420 click 1
done
press_until start state "in world True"
wait_for_world 1

press_until "body NPC_CH_SMITH" state "npc window open"
press_until "option:1 Npc" "where slot:0 Store" "^ok"
press_until "slot:0 Store" "where key:15 NumberBox" "^ok"
press_until "key:15 NumberBox" state "gold 28680"
press_until "close Store" "where close Store" "^fail"
press_until "close Inventory" "where close Inventory" "^fail"

press_until "body STORE_CH_FERRY" state "npc window open"
press_until "option:0 Npc" npcmenu "Long Sands"
press_until "option:0 Npc" npcmenu "^fail"
wait_for_world 2
echo "The road in a real window: login, talk, purchase and ferry"
