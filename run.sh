#!/usr/bin/env bash
# Installs and builds what is missing, then plays the game against the sample server. ./run.sh --help lists the options.
set -euo pipefail
caller=$PWD
cd "$(dirname "$0")"
. tools/setup.sh

output=$PWD/src/Launcher/bin/Release/net10.0
# Even a build with nothing to do takes seconds, so it is left out while the sources are those of the last one.
sources=$(find src samples tools content/deployment.json content/resources content/tools/windows ./*.props ./*.txt \( -name bin -o -name obj \) -prune -o -type f \
  \( ! -path 'samples/*' ! -path 'content/resources/*' -o -name '*.?tf' -o -path 'content/*.svg' -o -path '*/resources/*.sound.json' -o -name '*.cs' -o -name '*.csproj' -o -name '*.recipe.json' \) -exec cksum {} + | cksum)
if [ "$(cat "$output/sources.sum" 2>/dev/null)" != "$sources" ] || [ "$output/Launcher.dll" -nt "$output/sources.sum" ]; then
  prepare
  build src/Launcher
  echo "$sources" > "$output/sources.sum"
fi
exec 9<&-
cd "$caller"       # the paths in the options are the caller's
exec "$output/Launcher" "$@"
