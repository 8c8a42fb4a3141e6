#!/usr/bin/env bash
# Installs what is missing, then configures and builds: tools/build.sh [--kind release|asan|tsan] [TARGET...]
# Sourced by nothing; ./play, ./test and ./drive call it. Prints only what went wrong, unless VERBOSE=1.
set -euo pipefail
cd "$(dirname "$0")/.."

kind=release
if [ "${1:-}" = --kind ]; then kind=$2; shift 2; fi

mapfile -t wanted < <(grep -v '^#' packages.txt | grep .)
mapfile -t missing < <(comm -23 <(printf '%s\n' "${wanted[@]}" | sort) <(
  dpkg-query -W -f='${db:Status-Status} ${Package}\n' "${wanted[@]}" 2>/dev/null | sed -n 's/^installed //p' | sort))
if [ ${#missing[@]} -gt 0 ]; then
  as_root=()
  if [ "$(id -u)" != 0 ]; then
    as_root=(sudo)
    command -v sudo >/dev/null ||
      { echo "Please have an administrator run: apt-get update && apt-get install --no-install-recommends ${missing[*]}" >&2; exit 1; }
  fi
  echo "installing: ${missing[*]}" >&2
  "${as_root[@]}" apt-get update -qq
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >&2
fi

folder=build/$kind
# The files of a build name the folder of their sources: those of a copied project start anew.
[ "$(cat "$folder/.source" 2>/dev/null)" = "$PWD" ] || rm -rf "$folder"
if [ ! -f "$folder/build.ninja" ]; then
  log=$(mktemp)
  cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 -DCMAKE_C_COMPILER=clang-19 -DKIND="$kind" >"$log" 2>&1 \
    || { cat "$log" >&2; rm -rf "$folder/CMakeCache.txt" "$log"; exit 1; }
  rm -f "$log"
  echo "$PWD" >"$folder/.source"
fi
# An update of the system gives its headers the date of their package, which may be older than the precompiled headers:
# ninja sees nothing new, and the compiler refuses them.
pch=$folder/CMakeFiles/engine.dir/cmake_pch.hxx.pch
[ ! -e "$pch" ] ||
  [ -z "$(find /usr/include /usr/lib/gcc /usr/lib/llvm-19/lib/clang -newercm "$pch" -type f -print -quit)" ] ||
  find "$folder" -name '*.pch' -delete
if [ -t 2 ] || [ -n "${VERBOSE:-}" ]; then
  ninja -C "$folder" "$@" >&2
else
  log=$(mktemp)
  trap 'rm -f "$log"' EXIT
  ninja -C "$folder" --quiet "$@" >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
fi
