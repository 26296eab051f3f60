#!/usr/bin/env bash
# Brings the theme's fonts into a folder: cmake/fonts.sh FOLDER
# They are a few files out of Debian's `fonts-noto-extra`, which would fill 334 MB if it were installed. Needs no
# rights beyond the folder. What was fetched once stays in the user's cache for the next build folder.
set -euo pipefail
cd "$(dirname "$0")/.."
folder=$1
package=fonts-noto-extra
installed=/usr/share/fonts/truetype/noto
cache=${XDG_CACHE_HOME:-${HOME:-/tmp}/.cache}/brivantor/fonts

missing() { for file in $(grep -o 'Noto[A-Za-z-]*\.ttf' resources/theme.xml | sort -u); do [ -s "$1/$file" ] || echo "$file"; done; }

# Copies what one folder has into another; each file appears there only when complete.
take() {
  mkdir -p "$2"
  for file in $(missing "$2"); do
    [ -s "$1/$file" ] || continue
    cp "$1/$file" "$2/.$file.$$" && mv "$2/.$file.$$" "$2/$file"
  done
}

fetch() {
  work=$(mktemp -d)
  trap 'rm -rf "$work"' EXIT
  echo "Fetching $package (72 MB) for its fonts" >&2
  chmod 755 "$work"
  (
    cd "$work"
    # A machine that never ran `apt-get update` has no package lists, so we fetch our own into the work folder.
    apt-get -qq download $package 2>/dev/null || {
      mkdir -p lists/partial cache/archives/partial
      own=(-o "Dir::State::Lists=$work/lists" -o "Dir::Cache=$work/cache")
      apt-get -qq "${own[@]}" update && apt-get -qq "${own[@]}" download $package
    }
    dpkg-deb -x $package*.deb unpacked
  )
  take "$work/unpacked$installed" "$cache"
}

for source in "$installed" "$cache"; do take "$source" "$folder"; done
if [ -n "$(missing "$folder")" ]; then
  fetch
  take "$cache" "$folder"
fi
left=$(missing "$folder")
[ -z "$left" ] || { echo "No package has these fonts:" $left >&2; exit 1; }
