# Sourced by ./play, ./test and ./preview: makes sure that the machine has what the game needs, then offers `build`.

cd "$(dirname "${BASH_SOURCE[0]}")/.."
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

# Mapping compiled code anew for each write to it would take a sixth of a start.
export DOTNET_EnableWriteXorExecute=0
bin=bin/Release/net10.0
game=src/Game/bin/published/Game.dll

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
  if [ ${#sudo[@]} -gt 0 ] && ! command -v sudo >/dev/null; then
    echo "Some packages are missing. Have root install them: apt-get install ${missing[*]}" >&2
    return 0
  fi
  echo "Installing ${missing[*]}"
  { "${sudo[@]}" apt-get update -qq && "${sudo[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq "${missing[@]}" >/dev/null; } ||
    echo "That did not work. Install them yourself, as root: apt-get install ${missing[*]}" >&2
}

# A further worktree uses the art packages of the first one, if it wants the same.
share_art_packages() {
  local first
  [ ! -e node_modules ] && first=$(git rev-parse --path-format=absolute --git-common-dir 2>/dev/null)/.. || return 0
  if [ -f "$first/node_modules/.package-lock.json" ] && cmp -s package-lock.json "$first/package-lock.json"; then
    ln -sfn "$(cd "$first" && pwd)/node_modules" node_modules
  fi
}

stamp_of() { echo "build/stamps/${1//\//-}.built"; }

# is_built PROGRAM FOLDER...: whether nothing in the folders has changed since the program's last build began.
is_built() {
  local stamp
  stamp=$(stamp_of "$1")
  [ -f "$stamp" ] && [ -d "$1/bin" ] &&
    [ -z "$(find "${@:2}" ./*.props ./*.targets ./*.json \( -name bin -o -name obj \) -prune -o -newer "$stamp" -print -quit)" ]
}

# compile TARGET [PROGRAM...]: builds a project or the solution, and notes that the programs are built with it.
compile() {
  local program project began=build/stamps/began.$$
  share_art_packages
  mkdir -p build/stamps

  # Made by the build itself, they would leave their parents newer than the stamp, and a fresh clone would be built twice.
  for project in src/*/*.csproj tests/*/*.csproj; do mkdir -p "${project%/*}"/{bin,obj}; done
  touch $began

  # The build tool runs too briefly to gain from profiling itself.
  DOTNET_TieredPGO=0 dotnet build "$1" --verbosity quiet -clp:NoSummary || { rm $began && return 1; }

  # Without the packages the build is asked again next time, when npm may be there.
  if [ -f node_modules/.package-lock.json ]; then
    for program in "${@:2}"; do touch -r $began "$(stamp_of "$program")"; done
  else
    echo "Fonts, icons and emoji are missing, so the game draws plain plates in system fonts. Install Node.js with npm for them." >&2
  fi
  rm $began
}

# Builds a program unless no source is newer than its last build: asking MSBuild would take longer than starting the game.
build() {
  ! is_built "$1" src assets || return 0
  install_system_packages
  [ -d "$1/bin" ] || echo "Building; the first time this takes a few minutes."
  compile "$1" "$1"
}

# Like `build`, for a program that needs no views: after a change of assets alone it only makes the content.
build_for_content() {
  if is_built "$1" src; then dotnet src/Content/$bin/Content.dll; else build "$1"; fi
}
