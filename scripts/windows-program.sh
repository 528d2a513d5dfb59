#!/usr/bin/env bash
# Run by ./test: makes the program for Windows and looks whether all in it is compiled for Windows or for any system.
set -euo pipefail
cd "$(dirname "$0")/.."
made=build/test/hearthmarch-windows
PUBLISH_FOLDER=build/test ./publish windows

# The header of a library names its machine. What this machine compiles for itself bears another number.
foreign=$(find $made \( -name '*.dll' -o -name '*.exe' -o -name '*.so' -o -name '*.dylib' \) -print0 |
  LC_ALL=C xargs -0 grep -LaP 'PE\x00\x00(\x64\x86|\x4c\x01)' || true)
unwanted=$(find $made -name '*.pdb')
[ -z "$foreign$unwanted" ] || { printf 'These do not belong into a program for Windows:\n%s\n%s\n' "$foreign" "$unwanted" && exit 1; }
[ -f $made/Hearthmarch.exe ] && [ -s $made/Licences.txt ] && [ -f $made/program/coreclr.dll ] && [ -f $made/program/content/atlases/program/emblem.json ]
