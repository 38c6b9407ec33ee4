#!/usr/bin/env bash
# Builds the game for Windows, and has it play itself there under Wine. Options go to the game, for instance: --scene pools
set -euo pipefail
cd "$(dirname "$0")/.."
command -v wine >/dev/null || { echo "Wine is missing. On Debian, install it with: apt-get install wine" >&2; exit 1; }
dotnet build src/Launcher -c Release -r win-x64 --self-contained -v quiet --nologo
[ $# -gt 0 ] || set -- --scene playthrough

# Wine 8 can't map memory twice, as .NET does for the code that it makes. It has no DES cipher either, so the scene formats fails there.
export DOTNET_EnableWriteXorExecute=0 WINEDEBUG=${WINEDEBUG:--all}
exec wine src/Launcher/bin/apart/win-x64/Release/net10.0/Launcher.exe --headless "$@"
