#!/usr/bin/env bash
# Builds the client and plays. ./run.sh --help lists the options.
set -euo pipefail
cd "$(dirname "$0")"
. tools/setup.sh
build src/Client.Desktop
exec src/Client.Desktop/bin/Release/net10.0/Client.Desktop "$@"
