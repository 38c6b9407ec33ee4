#!/usr/bin/env bash
# Builds the client, starts the sample server and plays. ./run.sh --help lists the client's options.
# The server's own: --game-port N, --asset-port N (0 takes a free one), --fault "KIND COMMAND [COUNT]".
set -euo pipefail
cd "$(dirname "$0")"
. tools/setup.sh

client=() server=() needs_server=1 data=data
while [ $# -gt 0 ]; do
  case $1 in
    --game-port | --asset-port | --fault) server+=("$1" "${2-}"); shift ;;
    --data) data=${2:-data}; client+=("$1") ;;
    --server | --help) needs_server=; client+=("$1") ;;
    *) client+=("$1") ;;
  esac
  [ $# = 0 ] || shift
done

build src/Client.Desktop
build tools/Packer
[ -z "$needs_server" ] || build src/DevServer
# Until packages can be downloaded, the tables go where the client would put them. It also keeps the player's account there.
mkdir -p -m 700 "$data"
tools/Packer/bin/Release/net10.0/Packer tables content/static "$data/AssetBundles/Android/static_files"
exec 9<&-

process= player=
trap 'kill $process $player 2>/dev/null || true' EXIT
if [ -n "$needs_server" ]; then
  # The first line is the server's process, the one with its address says that it is ready.
  exec 3< <(sh -c 'echo $$; exec "$@"' - src/DevServer/bin/Release/net10.0/DevServer ${server[@]+"${server[@]}"})
  read -r process <&3
  address=
  while [ -z "$address" ] && read -r line <&3; do
    echo "$line"
    case $line in
      "Web server: "*) client+=(--web "${line#*: }") ;;
      "Game server: "*) address=${line#*: } ;;
    esac
  done
  [ -n "$address" ] || exit 1
  client+=(--server "$address")
  cat <&3 &
fi
# Beside this script, so that whoever ends the one ends the other.
src/Client.Desktop/bin/Release/net10.0/Client.Desktop ${client[@]+"${client[@]}"} &
player=$!
wait $player
