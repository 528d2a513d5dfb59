# Sourced by ./play, ./test and ./preview: makes sure that the machine has what the game needs, then offers `build`.

cd "$(dirname "${BASH_SOURCE[0]}")/.."
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

if ! command -v dotnet >/dev/null; then
  echo "Install the .NET 10 SDK first: the command 'dotnet' is missing." >&2
  exit 1
fi

install_system_packages() {
  local wanted=(libgl1 libegl1 libegl-mesa0 libgl1-mesa-dri libfontconfig1 fonts-dejavu-core) missing=() package sudo=()
  command -v dpkg-query >/dev/null || return 0
  for package in "${wanted[@]}"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0

  [ "$(id -u)" = 0 ] || sudo=(sudo)
  echo "Installing ${missing[*]}"
  { "${sudo[@]}" apt-get update -qq && "${sudo[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq "${missing[@]}" >/dev/null; } ||
    echo "That did not work. Install them yourself: apt-get install ${missing[*]}" >&2
}

compile() {
  dotnet build "$@" --verbosity quiet
  [ -f node_modules/.package-lock.json ] ||
    echo "Fonts, icons and emoji are missing, so the game draws plain plates in system fonts. Install Node.js with npm for them." >&2
}

# Builds a project unless no source is newer than its last build: asking MSBuild would take longer than starting the game.
build() {
  local project=$1 stamp="build/stamps/${1//\//-}.built"
  if [ -f "$stamp" ] && [ -d "$project/bin" ] &&
    [ -z "$(find src assets ./*.props ./*.targets ./*.json \( -name bin -o -name obj \) -prune -o -newer "$stamp" -print -quit)" ]; then
    return 0
  fi

  install_system_packages
  echo "Building; the first time this takes a few minutes."
  compile "$project"
  mkdir -p build/stamps

  # Without the packages the build is asked again next time, when npm may be there.
  [ ! -f node_modules/.package-lock.json ] || touch "$stamp"
}
