#!/usr/bin/env bash
# Photographs the sample game's whole road into out/gallery, and renews the README's pictures from that. It needs ffmpeg, and a screen
# or xvfb-run. With options, such as --size 1024x768 --language German, it leaves the README's pictures alone.
set -euo pipefail
cd "$(dirname "$0")/.."
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT

# --screenshot puts the run on the manual clock; the playthrough ends long before that picture is due.
./run.sh --scene gallery --data "$data" --game-port 0 --asset-port 0 --language English --screenshot "$data/unused.png" --after 9999 "$@"
rm -rf out/gallery
mkdir -p out docs
mv "$data/gallery" out/gallery
[ $# = 0 ] || exit 0

for picture in town:guide battle:boss world:march; do
  ffmpeg -v error -y -i out/gallery/??-"${picture#*:}".png -q:v 5 "docs/${picture%:*}.jpg"
done
