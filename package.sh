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

# The terms of every package whose files are in the folder, and the licence files that the package brings.
packages=$(dotnet nuget locals global-packages --list | sed 's/^[^ ]* //' | tr -d '\r')
field() { sed -n "s|.*<$1[^>]*>\(.*\)</$1>.*|\1|p" "$source"/*.nuspec | head -n 1; }
mkdir "$folder/licences"
cp docs/licences.txt "$folder/licences/README.txt"
{
  sed -n 's|^    "\(runtimepack\.\)\{0,1\}\([^"]*/[0-9][^"]*\)": {.*|\2|p' "$folder/Quendrix.deps.json" | grep -v '^Quendrix'
  sed -n 's|.*"\(Uno.Fonts.Roboto\)" Version="\([^"]*\)".*|\1/\2|p' Directory.Packages.props
} | sort -u | while read -r package; do
  source=$packages/$(echo "$package" | tr '[:upper:]' '[:lower:]')
  printf '\n%s\n  by %s\n  %s\n  licence: %s, %s\n' "${package/\// }" "$(field authors)" "$(field copyright)" "$(field license)" "$(field licenseUrl)" |
    grep -v '^  $' >> "$folder/licences/README.txt"
  find "$source" -maxdepth 1 \( -iname 'licen[cs]e*' -o -iname 'third-party-notices*' \) | while read -r file; do
    cp "$file" "$folder/licences/${package%/*}-$(basename "$file")"
  done
done
echo "$folder ($(du -sh "$folder" | cut -f 1))"
