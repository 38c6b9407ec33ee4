#!/usr/bin/env bash
# Builds everything and runs every test; the last line is the result. Options go to each test program (-class NAME).
set -euo pipefail
cd "$(dirname "$0")"
. tools/setup.sh
build client.slnx
exec 9<&-

passed=0 failed=0
for name in Engine.Tests Engine.Lua.Tests Client.Tests Visual.Tests; do
  program=tests/$name/bin/Release/net10.0/$name
  echo "== $name"
  screen=
  [ "$name" != Visual.Tests ] || screen='xvfb-run -a -s "-screen 0 1334x750x24"'
  log=$(mktemp)
  eval "$screen" '"$program"' -noColor -noLogo '"$@"' 2>&1 | grep -v '^  \(Discover\|Start\|Finish\)' | tee "$log" || true
  # A program that died before its summary counts as one failure.
  read -r total bad < <(sed -n 's/.*Total: \([0-9]*\), Errors: \([0-9]*\), Failed: \([0-9]*\), Skipped: \([0-9]*\).*/\1 \2 \3 \4/p' "$log" |
    awk '{ print $1 - $4, $2 + $3; found = 1 } END { if (!found) print 1, 1 }')
  rm -f "$log"
  passed=$((passed + total - bad)) failed=$((failed + bad))
done
echo "$passed passed, $failed failed"
[ "$failed" = 0 ]
