# What ./serve and the tests do with a PostgreSQL in a folder of its own. It never runs as root: root hands it to the user
# of Debian's package.
port=${port:-5470}
# Kilobytes that one connection may take up, with some 200,000 that all of them share. A statement that wants more fails;
# without a limit it would take the whole database along.
memory=400000
postgres=$(ls -d /usr/lib/postgresql/*/bin 2>/dev/null | sort -V | tail -1)

as_owner() {  # FOLDER PROGRAM...
  local folder=$1 program=$2
  shift 2
  if [ "$(id -u)" = 0 ]; then
    (cd "$folder" && runuser -u postgres -- "$postgres/$program" "$@")
  else
    "$postgres/$program" "$@"
  fi
}

# Only the one who owns the folder comes in without a password, and only on this machine.
make_cluster() {  # FOLDER
  local folder=$1 owner
  [ -n "$postgres" ] || { echo "PostgreSQL is missing" >&2; return 1; }
  chmod 711 "$folder"
  if [ "$(id -u)" = 0 ]; then owner=postgres; chown postgres "$folder"; else owner=$(id -un); fi
  as_owner "$folder" initdb -D "$folder/data" -U torvale -E UTF8 --locale=C --auth=reject >/dev/null
  cat >"$folder/data/pg_hba.conf" <<RULES
local all torvale peer map=owner
hostssl torvale door,+players all scram-sha-256
RULES
  printf 'owner %s torvale\n' root "$owner" | sort -u >"$folder/data/pg_ident.conf"
  cat >>"$folder/data/postgresql.conf" <<SETTINGS
port = $port
unix_socket_directories = '$folder'
password_encryption = scram-sha-256
log_statement = none
log_min_error_statement = panic
SETTINGS
}

is_ready() { "$postgres/pg_isready" -q -h "$1" -p "$port"; }  # FOLDER

# Starts it, unless it runs, and brings its tables and rights up to date.
start_cluster() {  # FOLDER
  local patience=20
  until is_ready "$1" || (ulimit -v "$memory" && as_owner "$1" pg_ctl -D "$1/data" -l "$1/data/server.log" -w -t 60 start) >/dev/null 2>&1; do
    # One that was killed may still seem to be there for a moment.
    if ((--patience == 0)); then
      tail -5 "$1/data/server.log" >&2
      return 1
    fi
    sleep 0.5
  done
  local operator=(psql -q -X -h "$1" -p "$port" -U torvale -v ON_ERROR_STOP=1)
  "${operator[@]}" -d postgres -tAc "SELECT 1 FROM pg_database WHERE datname = 'torvale'" | grep -q 1 \
    || "${operator[@]}" -d postgres -c "CREATE DATABASE torvale TEMPLATE template0"
  # Those who play meanwhile may stand in the way.
  local problem
  patience=20
  until problem=$(write_rules "$1" "${operator[@]}" -d torvale 2>&1 >/dev/null); do
    if ((--patience == 0)); then
      echo "$problem" >&2
      return 1
    fi
    sleep 0.5
  done
}

# Also those that clusters of an earlier version lack. What players do wrong is not written down: they could fill the disk
# with it.
write_rules() {  # FOLDER PSQL...
  local folder=$1
  shift
  "$@" -f "$home/engine/cloud/shared/cloud.sql" -f "$home/game/account/cloud/rights.sql" \
    -f "$home/engine/cloud/shared/forget.sql" -f - <<SQL || return 1
ALTER SYSTEM SET log_min_messages = 'log';
ALTER SYSTEM SET max_wal_size = '300MB';
-- Who stops in the middle of signing in takes a place from others.
ALTER SYSTEM SET authentication_timeout = '5s';
-- It would want more memory than a statement gets.
ALTER SYSTEM SET jit = off;
SELECT pg_reload_conf();
SQL
  [ ! -e "$folder/door" ] || "$@" <<SQL
\\set secret \`cat "$folder/door"\`
BEGIN;
ALTER ROLE door PASSWORD :'secret';
DELETE FROM cloud.door;
INSERT INTO cloud.door SELECT rolpassword FROM pg_authid WHERE rolname = 'door';
COMMIT;
SQL
}
