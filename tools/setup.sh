# Sourced by run.sh and test.sh, from the repo's root: sees that this machine has what the client needs.
# Installs it where it may (as root on Debian), else prints the one command that does.

if ! dotnet --list-sdks 2>/dev/null | grep -q '^10\.'; then
  echo "The .NET 10 SDK is missing: install it from your system's packages, then run this again." >&2
  exit 1
fi
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# One run of this folder prepares at a time, where the system can lock: whoever is ready closes 9.
exec 9< tools/setup.sh
if command -v flock >/dev/null; then flock 9; fi

# Drawing under a virtual screen, and DES, which Debian 13 keeps in a package of its own.
packages="xvfb xauth libgl1-mesa-dri libgl1 libegl1"
if command -v dpkg-query >/dev/null; then
  if apt-cache show openssl-provider-legacy >/dev/null 2>&1; then packages="$packages openssl-provider-legacy"; fi
  missing=
  for name in $packages; do
    [ "$(dpkg-query -W -f '${db:Status-Status}' "$name" 2>/dev/null)" = installed ] || missing="$missing $name"
  done
  if [ -n "$missing" ]; then
    install="apt-get install -y --no-install-recommends$missing"
    if [ "$(id -u)" = 0 ]; then
      echo "Installing$missing"
      { apt-get -o Acquire::Retries=3 update && DEBIAN_FRONTEND=noninteractive $install -o Acquire::Retries=3; } >/dev/null || { echo "Failed: $install" >&2; exit 1; }
    else
      echo "This machine lacks some packages. Install them with: sudo $install" >&2
      exit 1
    fi
  fi
fi

# build PROJECT: builds in Release, quiet unless it fails. The compiler's server lives on, so it mustn't get the lock.
build() {
  local log
  log=$(dotnet build "$1" -c Release -v quiet --nologo 2>&1 9<&-) || { echo "$log"; echo "The build of $1 failed." >&2; exit 1; }
}
