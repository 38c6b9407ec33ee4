#!/usr/bin/env bash
# Installs and builds what is missing, then plays the game against the sample server. ./run.sh --help lists the options.
set -euo pipefail
caller=$PWD
cd "$(dirname "$(readlink -f "$BASH_SOURCE")")"
. tools/setup.sh

output=$PWD/src/Launcher/bin/Release/net10.0
# Even a build with nothing to do takes seconds, so it is left out unless something is newer than the last one, or missing, where "find"
# fails: a source, a folder that has lost or gained some, the program, which any other build replaces, or .NET, whose path "built" holds.
# Where that .NET is gone but a link to it is left, "find" doesn't fail.
is_new() {
  ! newer=$([ -e "$(< "$output/built")" ] &&
    find src samples tools content/{deployment.json,emoji,models,resources,tools/windows} ./*.props ./*.txt \
    "$output/Client.dll" "$output/Launcher.dll" "$(< "$output/built")" \( -name bin -o -name obj \) -prune -o -cnewer "$output/built" \
    \( ! -path 'samples/*' ! -path 'content/resources/*' -o -type d -o -name '*.?tf' -o -path '*/resources/*.svg' -o -name '*.cs' \
    -o -path '*/resources/*.sound.json' -o -name '*.csproj' -o -name '*.recipe.json' \) -print) || [ -n "$newer" ]
} 2>/dev/null
if is_new; then
  prepare
  echo "Building the game." >&2
  # The compiler's warnings are for those who change the code.
  build src/Launcher/Launcher.csproj -p:CompilesAhead=true -p:WarningLevel=0
  type -P dotnet > "$output/built"
fi
exec 9<&-
cd "$caller"       # the paths in the options are the caller's
exec "$(< "$output/built")" "$output/Launcher.dll" "$@"
