#!/usr/bin/env bash
# format.sh STAMP FORMATTER: fails when a source isn't formatted, and says how to mend it. The stamp is touched by each
# success, so that the next run looks only at what has changed since.
cd "$(dirname "$0")/.." || exit
export formatter=$2
if ! command -v "$formatter" >/dev/null; then
  echo "Not checked: this system has no $formatter, and each version formats otherwise."
  exit 77
fi

changed=()
[ "$1" -nt .clang-format ] && changed=(-newer "$1")
touch "$1.next"
# Each process sorts its own names, because the messages of several would mix.
files=$(find . -name CMakeFiles -prune -o -regex '.*\.\(h\|cpp\)' "${changed[@]}" -print0 |
  xargs -0 -r -n 200 -P "$(nproc)" bash -o pipefail -c \
    '"$formatter" --dry-run --Werror "$@" |& sed -n "s/:[0-9]*:[0-9]*: error: .*//p" | sort -u' names) &&
  exec mv "$1.next" "$1"

[ -n "$files" ] || exec "$formatter" --dry-run --Werror base/*.h  # clang-format itself fails, and says why
echo "Not formatted. This mends it:"
echo "  $formatter -i" $files
exit 1
