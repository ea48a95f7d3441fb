#!/usr/bin/env bash
# Makes out/Quendrix-<system>: a folder that runs on a computer without .NET, compiled ahead for a quick start.
set -euo pipefail
cd "$(dirname "$0")"

system=${1:-}
case $system in
  linux-x64 | win-x64 | osx-arm64) ;;
  *) echo "usage: ./package.sh linux-x64 | win-x64 | osx-arm64" >&2; exit 2 ;;
esac
folder=out/Quendrix-$system
rm -rf "$folder"

# The game packs its own lessons, so that takes a build which runs on this computer.
dotnet build src/Game -c Release --nologo -v quiet
dotnet publish src/Game -c Release --nologo -v quiet --runtime "$system" --output "$folder" --artifacts-path out/build \
  -p:Package=true -p:PackLessons=false
# The native libraries for Windows bring 100 MB of debug symbols.
rm -f "$folder"/*.pdb

# The terms of every package whose files are in the folder: its own licence files, or else the standard text that it names.
packages=$(dotnet nuget locals global-packages --list | sed 's/^[^ ]* //' | tr -d '\r')
field() { sed -n "s|.*<$1[^>]*>\(.*\)</$1>.*|\1|p" "$source"/*.nuspec | head -n 1; }
mkdir "$folder/licences"
cp docs/licences/{README,Zlib,OFL-1.1}.txt "$folder/licences"
{
  sed -n 's|^    "\(runtimepack\.\)\{0,1\}\([^"]*/[0-9][^"]*\)": {.*|\2|p' "$folder/Quendrix.deps.json" | grep -v '^Quendrix'
  sed -n 's|.*"\(Uno.Fonts.Roboto\)" Version="\([^"]*\)".*|\1/\2|p' Directory.Packages.props
} | sort -u | while read -r package; do
  source=$packages/$(echo "$package" | tr '[:upper:]' '[:lower:]')
  copyright=$(field copyright) terms=$folder/licences/${package%/*}
  copyright=${copyright:-Copyright (c) $(field authors)}
  printf '\n%s\n  by %s\n  %s\n' "${package/\// }" "$(field authors)" "$copyright" >> "$folder/licences/README.txt"
  find "$source" -maxdepth 1 \( -iname 'licen[cs]e*' -o -iname 'third-party-notices*' \) | while read -r file; do
    cp "$file" "$terms-$(basename "$file")"
  done
  [ -z "$(find "$source" -maxdepth 1 -iname 'licen[cs]e*')" ] || continue
  echo "$copyright" > "$terms-LICENSE.txt"
  names=$(field license | sed 's/ AND / /g')
  for name in ${names:?$package names no licence}; do
    { echo; cat "docs/licences/$name.txt"; } >> "$terms-LICENSE.txt"
  done
done
echo "$folder ($(du -sh "$folder" | cut -f 1))"
