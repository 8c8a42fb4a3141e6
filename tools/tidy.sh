# Sourced at the beginning of a script that starts games or servers: `folder` is a folder of its own, without which the
# script does not begin. However it ends, a signal included, whatever it has started ends with it, and the folder goes.
folder=$(mktemp -d) || exit 1
chmod 711 "$folder"  # a database that root starts belongs to another user
export TMPDIR=$folder
# All that the script starts inherits this name, also what lives in a process group of its own or has lost its parent.
started=started_by_$$_${folder##*.}
export "$started="
clear_away() {  # [COMMAND...], which comes first
  trap '' INT TERM HUP
  [ $# = 0 ] || "$@" >/dev/null 2>&1 || true
  export -n "$started"
  local IFS=$'\n' left  # a signal may come while the script reads with another one
  while left=$(grep -lsz "^$started=" /proc/[0-9]*/environ | cut -d/ -f3); [ -n "$left" ]; do
    kill -KILL $left 2>/dev/null || true
  done
  rm -rf "$TMPDIR"  # the script may call something else its folder
}
trap clear_away EXIT
