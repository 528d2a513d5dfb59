# Sourced by ./play, ./test and ./preview: makes sure that the machine has what the game needs, then offers `build`.

cd "$(dirname "${BASH_SOURCE[0]}")/.."
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_CLI_UI_LANGUAGE=en

# The projects ask for it too, but a machine's own setting would win, and tests would meet decimal commas.
export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

# Mapping compiled code anew for each write to it would take a sixth of a start.
export DOTNET_EnableWriteXorExecute=0
bin=bin/Release/net10.0
game=src/Game/bin/published/Game.dll

if ! command -v dotnet >/dev/null; then
  echo "Install the .NET 10 SDK first, from https://dotnet.microsoft.com/download: the command 'dotnet' is missing." >&2
  exit 1
fi

install_system_packages() {
  local wanted=(libgl1 libegl1 libegl-mesa0 libgl1-mesa-dri libfontconfig1 fonts-dejavu-core) missing=() package sudo=()
  command -v dpkg-query >/dev/null || return 0
  has_art_packages || command -v npm >/dev/null || wanted+=(fonts-droid-fallback) # for Chinese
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

has_art_packages() { [ -f node_modules/.package-lock.json ]; }

# Somebody without a network does not wait for it at each start, so a failure counts for a day.
art_packages_can_come() {
  ! has_art_packages && command -v npm >/dev/null && [ -z "$(find build/stamps/npm.log -mtime -1 2>/dev/null)" ]
}

fetch_art_packages() {
  local log=build/stamps/npm.log reason
  share_art_packages
  if art_packages_can_come; then
    echo "Downloading fonts, icons and emoji (127 MB)"
    # npm ends at Ctrl+C as it does at a failure, and the script would go on.
    trap 'rm -rf node_modules $log && exit 130' INT

    # On a full disk npm leaves files out, and calls that a success.
    npm ci --no-audit --no-fund --ignore-scripts >$log 2>&1 && ! grep -q TAR_ENTRY_ERROR $log && rm $log && trap - INT && return
    trap - INT
    rm -rf node_modules
    reason=$(grep -s -m 1 -iE 'reason:|timeout|no space' $log || grep -s -m 1 . $log || echo "npm does not say why. Is the disk full?")
    reason=$(echo "$reason" | sed -E 's/^npm (error|ERR!|warn|WARN) *//; s/.*reason: //; s/^tar TAR_ENTRY_ERROR //')
    echo "They could not be downloaded: $reason" >&2
  fi
  if ! has_art_packages; then
    command -v npm >/dev/null && reason="./play tries again tomorrow, or after: npm ci" || reason="Install Node.js with npm for them."
    echo "Without fonts, icons and emoji the game draws plain plates in system fonts. $reason" >&2
  fi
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
  [ -f "$stamp" ] && [ -d "$1/bin" ] && ! art_packages_can_come && [ ! node_modules/.package-lock.json -nt "$stamp" ] &&
    [ -z "$(find "${@:2}" ./*.props ./*.targets ./*.json \( -name bin -o -name obj \) -prune -o -newer "$stamp" -print -quit)" ]
}

# Of the build tool's lines, leaves those about faults, and about what takes long: content, and in a first build each project.
show_progress() {
  local line
  while IFS= read -r line; do
    case $line in
      *' -> '*/published/ | '' | *'Determining projects'* | *'All projects are'* | *'up-to-date for restore.' | *'Optimizing assemblies'* | *'Restored '* | 'Build '* | 'Time Elapsed'* | *'(s)') ;;
      *' -> '*) ! $1 || { line=${line%% -> *} && echo "compiled ${line##* }"; } ;;
      *) echo "${line#  }" ;;
    esac
  done
}

# compile TARGET [PROGRAM...]: builds a project or the solution, and notes that the programs are built with it.
compile() {
  local program project is_first=false began=build/stamps/began.$$
  mkdir -p build/stamps
  find build/stamps -name 'began.*' -mtime +1 -delete
  fetch_art_packages

  if [ ! -f "$(stamp_of src/Game)" ]; then
    is_first=true
    echo "Building. The first time this takes some minutes, 4 GB of memory and as much on the disk."
  else
    echo "Building"
  fi

  # Made by the build itself, they would leave their parents newer than the stamp, and a fresh clone would be built twice.
  for project in src/*/{,*/}*.csproj tests/*/*.csproj; do mkdir -p "${project%/*}"/{bin,obj}; done
  touch $began

  # The build tool runs too briefly to gain from profiling itself.
  DOTNET_TieredPGO=0 dotnet build "$1" -tl:off --verbosity minimal -clp:NoSummary -p:SkipArtPackages=true |
    show_progress $is_first || { rm $began && return 1; }
  for program in "${@:2}"; do touch -r $began "$(stamp_of "$program")"; done
  rm $began
}

# Builds a program unless no source is newer than its last build: asking MSBuild would take longer than starting the game.
build() {
  ! is_built "$1" src assets || return 0
  install_system_packages
  compile "$1" "$1"
}

# Like `build`, for a program that needs no views: after a change of assets alone it only makes the content.
build_for_content() {
  if is_built "$1" src; then dotnet src/Content/$bin/Content.dll; else build "$1"; fi
}
