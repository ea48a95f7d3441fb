#!/usr/bin/env bash
# Makes out/Quendrix-<system>: what a family gets. It runs on a computer without .NET, and is compiled ahead for a quick start.
# A parent finds the program and "Read me.txt"; all other files lie in the folder "app", on macOS inside Quendrix.app.
set -euo pipefail
cd "$(dirname "$0")"

system=${1:-}
folder=out/Quendrix-$system
app=$folder/app launcher=$folder/Quendrix launched=app/Quendrix.dll
case $system in
  linux-x64) ;;
  win-x64) launcher=$folder/Quendrix.exe launched='app\Quendrix.dll' ;;
  osx-arm64)
    bundle=$folder/Quendrix.app/Contents
    # Only code may lie beside the launcher, or the bundle can't be signed.
    app=$bundle/Resources/app launcher=$bundle/MacOS/Quendrix launched=../Resources/app/Quendrix.dll ;;
  *) echo "usage: ./package.sh linux-x64 | win-x64 | osx-arm64" >&2; exit 2 ;;
esac
rm -rf "$folder"
mkdir -p "$app" "$(dirname "$launcher")"

dotnet run package/icons.cs -- out/icons
# The game packs its own lessons, so that takes a build which runs on this computer.
dotnet build src/Game -c Release --nologo -v quiet
dotnet publish src/Game -c Release --nologo -v quiet --runtime "$system" --output "$app" --artifacts-path out/build \
  -p:Package=true -p:PackLessons=false -p:Launcher="$PWD/$launcher" -p:LaunchedFile="$launched"
# The native libraries for Windows bring 100 MB of debug symbols.
rm -f "$app"/*.pdb

case $system in
  linux-x64) cp package/linux.txt "$folder/Read me.txt" ;;
  win-x64) sed 's/$/\r/' package/windows.txt > "$folder/Read me.txt" ;;
  osx-arm64)
    cp package/macos.txt "$folder/Read me.txt"
    cp out/icons/Quendrix.icns "$bundle/Resources"
    value() { sed -n "s|.*<$1>\(.*\)</$1>.*|\1|p" src/Game/Quendrix.Game.csproj; }
    sed "s|VERSION|$(value Version)|; s|COPYRIGHT|$(value Copyright)|" package/Info.plist > "$bundle/Info.plist" ;;
esac

# The terms of every package whose files are in the folder: its own licence files, or else the standard text that it names.
packages=$(dotnet nuget locals global-packages --list | sed 's/^[^ ]* //' | tr -d '\r')
field() { sed -n "s|.*<$1[^>]*>\(.*\)</$1>.*|\1|p" "$source"/*.nuspec | head -n 1; }
mkdir "$app/licences"
cp docs/licences/{README,Pieces,Apache-2.0,MIT,Zlib,OFL-1.1}.txt "$app/licences"
{
  sed -n 's|^    "\(runtimepack\.\)\{0,1\}\([^"]*/[0-9][^"]*\)": {.*|\2|p' "$app/Quendrix.deps.json" | grep -v '^Quendrix'
  sed -n 's|.*"\(Uno.Fonts.Roboto\)" Version="\([^"]*\)".*|\1/\2|p' Directory.Packages.props
} | sort -u | while read -r package; do
  source=$packages/$(echo "$package" | tr '[:upper:]' '[:lower:]')
  copyright=$(field copyright) terms=$app/licences/${package%/*}
  copyright=${copyright:-Copyright (c) $(field authors)}
  printf '\n%s\n  by %s\n  %s\n' "${package/\// }" "$(field authors)" "$copyright" >> "$app/licences/README.txt"
  find "$source" -maxdepth 1 \( -iname 'licen[cs]e*' -o -iname 'third-party-notices*' -o -iname 'ofl*' \) | while read -r file; do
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
