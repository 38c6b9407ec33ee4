#!/usr/bin/env bash
# Installs what is missing, builds everything and runs every test under a virtual screen; the last line is the result.
# Options go to `dotnet test`, for instance: --filter-class '*BusTests'
set -euo pipefail
cd "$(dirname "$(readlink -f "$BASH_SOURCE")")"
. tools/setup.sh
prepare
install xvfb xauth
build client.slnx
exec 9<&-

screen=()
# On a Wayland desktop, SDL would rather open the tests' windows there than on the virtual screen.
if command -v xvfb-run >/dev/null; then screen=(env SDL_VIDEO_DRIVER=x11 xvfb-run -a -s "-screen 0 1334x750x24"); fi
# With a filter, most test programs find nothing to run, which is their exit code 8.
if [ $# -gt 0 ]; then set -- "$@" --ignore-exit-code 8; fi
log=$(mktemp)
trap 'rm -f "$log"' EXIT
status=0
# Without "UseAppHost", `dotnet` runs the test programs, which can't start by themselves on a disk that is mounted "noexec".
${screen[@]+"${screen[@]}"} dotnet test --solution client.slnx -c Release --no-build --no-progress --no-ansi -p:UseAppHost=false \
  "$@" 2>&1 | tee "$log" || status=$?

count() { sed -n "s/^ *$1: \([0-9]*\).*/\1/p" "$log" | tail -n 1; }
passed=$(count succeeded) failed=$(count failed)
# A test program that died counts as one failure.
if [ "$status" != 0 ] && [ "${failed:-0}" = 0 ]; then failed=1; fi
echo "${passed:-0} passed, ${failed:-0} failed"
[ "$status" = 0 ]
