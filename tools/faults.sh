#!/usr/bin/env bash
# Plays the demonstration `playthrough` once for each kind of the game server's faults, with the fault once on every command of the game.
# Without names of kinds ("late=5 silent") it tries them all, two at a time. Build the launcher first. The logs stay in out/faults.
set -uo pipefail
cd "$(dirname "$0")/.."
kinds=${*:-drop silent badsum badlen split refuse late=5 late=30 code=3}

play() {
  local kind=$1 data=out/faults/$1 log=out/faults/$1.log faults=() command
  if [ "$kind" = refuse ]; then faults=(--fault "refuse * 20"); fi        # it is for connections
  for command in init heart_beat operate_log \
    $(grep -rhoE '(requests\.send\("|outbox\.\w+\("|"SyncCmd": ")\w+' content/packages | sed 's/.*"//' | sort -u); do
    faults+=(--fault "${kind/refuse/drop} $command 1")
  done
  rm -rf "$data"
  if dotnet src/Launcher/bin/Release/net10.0/Launcher.dll --headless --scene playthrough --game-port 0 --asset-port 0 --data "$data" \
    "${faults[@]}" > "$log" 2>&1; then
    echo "$kind: passed"
  else
    echo "$kind: $(grep '^Failed: The playthrough' "$log" || echo "see $log")"
    return 1
  fi
}
export -f play
mkdir -p out/faults
xargs -n 1 -P 2 bash -c 'play "$0"' <<< "$kinds"
