-- The cloud that a group shares, in a database of its own. ./serve and the tests put this there, as the owner of the
-- database server; to do it again changes nothing that players own.
--
-- Nobody but the operators touches a table. A player's game may call the functions below, and they ask rights.sql first,
-- whoever calls: the game, or somebody with the invitation and any other program. Each player is a role of the server.
\set ON_ERROR_STOP on
SET client_min_messages = warning;
BEGIN;

DO $$
BEGIN
  IF NOT EXISTS (SELECT FROM pg_roles WHERE rolname = 'players') THEN CREATE ROLE players NOLOGIN; END IF;
  IF NOT EXISTS (SELECT FROM pg_roles WHERE rolname = 'door') THEN
    CREATE ROLE door LOGIN CONNECTION LIMIT 10;  -- with the invitation, to be made a player
  END IF;
END $$;

-- What anybody who is signed in could otherwise fill the disk with, or hold others up.
DO $$
DECLARE
  one regprocedure;
BEGIN
  EXECUTE format('REVOKE ALL ON DATABASE %I FROM PUBLIC', current_database());
  EXECUTE format('GRANT CONNECT ON DATABASE %I TO players, door', current_database());
  -- For honest games. The program of the operators cuts off who sets these aside.
  EXECUTE format('ALTER DATABASE %I SET statement_timeout = ''8s''', current_database());
  EXECUTE format('ALTER DATABASE %I SET idle_in_transaction_session_timeout = ''4s''', current_database());
  EXECUTE format('ALTER DATABASE %I SET lock_timeout = ''5s''', current_database());
  EXECUTE format('ALTER ROLE %I SET statement_timeout = 0', session_user);
  EXECUTE format('ALTER ROLE %I SET idle_in_transaction_session_timeout = 0', session_user);
  FOR one IN SELECT oid::regprocedure FROM pg_proc WHERE pronamespace = 'pg_catalog'::regnamespace
      AND (proname ~ '^(lo_|lowrite|loread|pg_(try_)?advisory_|pg_logical_emit)' OR proname IN ('pg_notify')) LOOP
    EXECUTE format('REVOKE EXECUTE ON FUNCTION %s FROM PUBLIC', one);
  END LOOP;
END $$;
REVOKE ALL ON SCHEMA public FROM PUBLIC;
REVOKE USAGE ON LANGUAGE plpgsql FROM PUBLIC;

CREATE SCHEMA IF NOT EXISTS cloud;
GRANT USAGE ON SCHEMA cloud TO players, door;
ALTER DEFAULT PRIVILEGES IN SCHEMA cloud REVOKE EXECUTE ON FUNCTIONS FROM PUBLIC;
ALTER DEFAULT PRIVILEGES REVOKE EXECUTE ON FUNCTIONS FROM PUBLIC;
SET LOCAL search_path = cloud;

-- Texts are ordered by their bytes, as in a game's own file.
CREATE TABLE IF NOT EXISTS documents (
  path text COLLATE "C" PRIMARY KEY,
  parent text COLLATE "C" NOT NULL GENERATED ALWAYS AS (regexp_replace(path, '/[^/]*$', '')) STORED,
  json text NOT NULL);
CREATE INDEX IF NOT EXISTS documents_by_parent ON documents (parent, path);
CREATE TABLE IF NOT EXISTS live (path text COLLATE "C" PRIMARY KEY, json text NOT NULL);
CREATE TABLE IF NOT EXISTS kept (owner text, name text, json text NOT NULL, PRIMARY KEY (owner, name));
CREATE TABLE IF NOT EXISTS events (id bigserial PRIMARY KEY, at bigint NOT NULL, owner text NOT NULL, name text NOT NULL,
                                   parameter text NOT NULL);
CREATE TABLE IF NOT EXISTS player (
  id text PRIMARY KEY,
  since timestamptz NOT NULL DEFAULT now(),
  held bigint NOT NULL DEFAULT 0,     -- bytes that he has written and nobody has removed
  written bigint NOT NULL DEFAULT 0,  -- bytes in the present hour
  hour timestamptz NOT NULL DEFAULT now());
-- Older clouds have the table without these.
ALTER TABLE player ADD COLUMN IF NOT EXISTS asked int NOT NULL DEFAULT 0,  -- requests in the present minute
                   ADD COLUMN IF NOT EXISTS minute timestamptz NOT NULL DEFAULT now(),
                   ADD COLUMN IF NOT EXISTS address text,  -- from which he has signed up
                   ADD COLUMN IF NOT EXISTS rush real NOT NULL DEFAULT 0,  -- transactions ahead of a quiet pace
                   ADD COLUMN IF NOT EXISTS wrote_at timestamptz NOT NULL DEFAULT now(),
                   ADD COLUMN IF NOT EXISTS together xid8,  -- his last one
                   ADD COLUMN IF NOT EXISTS leaves boolean NOT NULL DEFAULT false;  -- the operators are removing him
-- Addresses whose players hold too much together; the program of the operators counts. Summed up with each write, the
-- players of a house would wait for each other.
CREATE TABLE IF NOT EXISTS crowded (address text PRIMARY KEY, held numeric NOT NULL);
CREATE TABLE IF NOT EXISTS entries (hour timestamptz, address text, count int NOT NULL, PRIMARY KEY (hour, address));
DROP TABLE IF EXISTS sign_ups;  -- of all together, in older clouds
-- What opens the door: the invitation's password, as the server keeps it.
CREATE TABLE IF NOT EXISTS door (password text PRIMARY KEY);
-- What players ask the program of the operators, which answers here.
CREATE TABLE IF NOT EXISTS request (id bigserial PRIMARY KEY, player text NOT NULL, at timestamptz NOT NULL DEFAULT now(),
                                    port int NOT NULL, path text NOT NULL, body text NOT NULL,
                                    done boolean, answer text);
CREATE INDEX IF NOT EXISTS requests_by_player ON request (player);
CREATE SEQUENCE IF NOT EXISTS writes;
-- Whether the disk has room; the program of the operators looks.
CREATE TABLE IF NOT EXISTS disk (has_room boolean PRIMARY KEY);
INSERT INTO disk SELECT true WHERE NOT EXISTS (SELECT FROM disk);

-- How much one player may take up.
CREATE OR REPLACE FUNCTION most(what text) RETURNS bigint LANGUAGE sql IMMUTABLE AS $$
  SELECT CASE what
    WHEN 'held' THEN 32000000 WHEN 'held by an address' THEN 500000000
    WHEN 'written in an hour' THEN 600000000 WHEN 'of one text' THEN 4000000
    WHEN 'letter' THEN 20000 WHEN 'letters to somebody in a day' THEN 20 WHEN 'news in a day' THEN 200
    WHEN 'request' THEN 60000  -- an arena team of one who owns everything is half as long
    WHEN 'requests' THEN 20 WHEN 'requests in a minute' THEN 600
    WHEN 'sign-ups in an hour' THEN 300 WHEN 'sign-ups of an address in an hour' THEN 20 WHEN 'players' THEN 2000
    WHEN 'players of an address' THEN 50
    WHEN 'connections of an address' THEN 60 WHEN 'newcomers of an address' THEN 4 END::bigint
$$;

-- Who shares a line into the net counts as one, however many players he has made.
CREATE OR REPLACE FUNCTION address_of(client inet) RETURNS text LANGUAGE sql IMMUTABLE AS $$
  SELECT coalesce(host(network(set_masklen(client, CASE family(client) WHEN 4 THEN 32 ELSE 64 END))), 'this machine')
$$;

CREATE OR REPLACE FUNCTION is_operator() RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT rolsuper FROM pg_catalog.pg_roles WHERE rolname = session_user
$$;

CREATE OR REPLACE FUNCTION refuse(what text) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
  RAISE EXCEPTION '% may not %', session_user, what USING ERRCODE = 'insufficient_privilege';
END $$;

-- Whoever watches this is told that it has changed. The name of the channel tells nobody else what it is about.
CREATE OR REPLACE FUNCTION channel(path text) RETURNS text LANGUAGE sql IMMUTABLE AS $$ SELECT 'w' || md5(path) $$;
CREATE OR REPLACE FUNCTION tell(path text) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
  PERFORM nextval('cloud.writes');
  -- Those who tell something are stored one after the other: what nobody hears must not wait for them.
  IF cloud.is_quiet(path) THEN RETURN; END IF;
  PERFORM pg_notify(cloud.channel(path), '');
  IF path NOT LIKE ':%' THEN PERFORM pg_notify(cloud.channel(regexp_replace(path, '/[^/]*$', '')), ''); END IF;
END $$;

-- Notes that a player writes `size` bytes, so that he holds `more` than before. What `can_wait` does so while there is
-- little room: what is left belongs to the accounts.
DROP FUNCTION IF EXISTS charge(bigint, bigint);
CREATE OR REPLACE FUNCTION charge(size bigint, more bigint, can_wait boolean) RETURNS void LANGUAGE plpgsql AS $$
DECLARE
  now_held bigint;
  now_written bigint;
  from_there text;
  held_there numeric;  -- if it is too much
BEGIN
  IF size > cloud.most('of one text') THEN PERFORM cloud.refuse('write as much at once'); END IF;
  IF can_wait AND more > 0 AND NOT (SELECT has_room FROM cloud.disk) THEN PERFORM cloud.put_off(); END IF;
  UPDATE cloud.player SET held = held + more, hour = date_trunc('hour', now()),
      written = CASE WHEN hour = date_trunc('hour', now()) THEN written ELSE 0 END + size
    WHERE id = session_user RETURNING held, written, address INTO now_held, now_written, from_there;
  IF now_held IS NULL THEN PERFORM cloud.refuse('write'); END IF;
  held_there := (SELECT c.held FROM cloud.crowded c WHERE c.address = from_there);
  -- Who has too much can still save what there is already, but puts nothing beside it.
  IF more > 0 AND more >= size AND (now_held > cloud.most('held') OR held_there IS NOT NULL) THEN
    PERFORM cloud.refuse('keep any more');
  END IF;
  IF now_written > cloud.most('written in an hour')
      OR (more > 0 AND (now_held > 2 * cloud.most('held') OR held_there > 2 * cloud.most('held by an address'))) THEN
    RAISE EXCEPTION '% has no room left', session_user USING ERRCODE = 'disk_full';
  END IF;
END $$;
CREATE OR REPLACE FUNCTION put_off() RETURNS void LANGUAGE plpgsql AS $$
BEGIN
  RAISE EXCEPTION 'this waits until the disk has room again' USING ERRCODE = 'object_not_in_prerequisite_state';
END $$;

-- Whoever reads what somebody writes meanwhile has to begin again. Who writes on and on would leave the others of his
-- guild no chance: when he has done so for a while each of his transactions takes its time. No game hurries so.
CREATE OR REPLACE FUNCTION pace() RETURNS void LANGUAGE plpgsql AS $$
DECLARE
  haste real;
BEGIN
  UPDATE cloud.player SET rush = greatest(0, rush - 3 * extract(epoch FROM clock_timestamp() - wrote_at)) + 1,
      wrote_at = clock_timestamp(), together = pg_current_xact_id()
    WHERE id = session_user AND together IS DISTINCT FROM pg_current_xact_id() RETURNING rush INTO haste;
  IF haste > 100 THEN PERFORM pg_sleep(0.3); END IF;
END $$;

-- A game changes nothing about its player's role, and writes into none of the server's own tables. Whoever does fills the disk
-- with what no limit counts, and is cut off. Answers what went wrong.
CREATE OR REPLACE FUNCTION undo_settings() RETURNS text LANGUAGE plpgsql AS $$
DECLARE
  one record;
BEGIN
  PERFORM pg_terminate_backend(a.pid) FROM pg_locks l JOIN pg_stat_activity a ON a.pid = l.pid JOIN pg_roles r ON r.rolname = a.usename
    WHERE l.mode = 'RowExclusiveLock' AND l.relation < 16384 AND NOT r.rolsuper
      AND (a.usename <> 'door' OR l.relation = 'pg_db_role_setting'::regclass);  -- who signs up gets a role there
  -- Whom somebody changes at this very moment follows a second later.
  FOR one IN SELECT r.rolname AS who, coalesce('IN DATABASE ' || quote_ident(d.datname), '') AS place
      FROM pg_db_role_setting s JOIN pg_roles r ON r.oid = s.setrole LEFT JOIN pg_database d ON d.oid = s.setdatabase
      WHERE NOT r.rolsuper FOR UPDATE OF s SKIP LOCKED LOOP
    EXECUTE format('ALTER ROLE %I %s RESET ALL', one.who, one.place);
    PERFORM pg_terminate_backend(pid) FROM pg_stat_activity WHERE usename = one.who AND usename <> 'door';
  END LOOP;
  -- A password, as the server keeps it, has 133 letters.
  FOR one IN SELECT rolname AS who FROM pg_authid WHERE pg_column_size(rolpassword) > 1000 AND NOT rolsuper FOR UPDATE SKIP LOCKED LOOP
    EXECUTE format('ALTER ROLE %I PASSWORD NULL', one.who);
    PERFORM pg_terminate_backend(pid) FROM pg_stat_activity WHERE usename = one.who AND usename <> 'door';
  END LOOP;
  RETURN NULL;
EXCEPTION WHEN OTHERS THEN  -- and keeps `tidy` from nothing else
  RETURN sqlerrm;
END $$;

-- What the program of the operators does every second. Answers what went wrong.
CREATE OR REPLACE FUNCTION tidy() RETURNS text LANGUAGE plpgsql AS $$
DECLARE
  wanted constant text := (SELECT password FROM cloud.door);
BEGIN
  DELETE FROM cloud.request WHERE id IN (  -- somebody who holds his own must not keep himself from being cut off below
    SELECT id FROM cloud.request WHERE at < now() - interval '1 minute' FOR UPDATE SKIP LOCKED);
  DELETE FROM cloud.crowded;
  INSERT INTO cloud.crowded SELECT address, sum(held) FROM cloud.player WHERE address IS NOT NULL GROUP BY address
    HAVING sum(held) > cloud.most('held by an address');
  -- Whoever holds a lock for long, or a place at the door; and more connections than a household has games.
  PERFORM pg_terminate_backend(pid)
    FROM (SELECT a.*, row_number() OVER (PARTITION BY cloud.address_of(client_addr), usename = 'door' ORDER BY backend_start)
                 AS place
          FROM pg_stat_activity a JOIN pg_roles r ON r.rolname = a.usename WHERE NOT r.rolsuper) AS a
    WHERE now() - xact_start > interval '12 seconds'
       OR (state = 'active' AND now() - query_start > interval '9 seconds')
       OR (state LIKE 'idle in transaction%' AND now() - state_change > interval '5 seconds')
       OR (usename = 'door' AND now() - backend_start > interval '10 seconds')
       OR place > cloud.most(CASE usename WHEN 'door' THEN 'newcomers of an address' ELSE 'connections of an address' END);
  -- Anybody with the invitation can change how the door opens: nobody may be locked out for longer than this.
  PERFORM FROM pg_authid WHERE rolname = 'door' AND wanted IS NOT NULL AND rolpassword IS DISTINCT FROM wanted FOR UPDATE SKIP LOCKED;
  IF FOUND THEN EXECUTE format('ALTER ROLE door PASSWORD %L', wanted); END IF;
  RETURN cloud.undo_settings();
EXCEPTION WHEN OTHERS THEN  -- somebody has changed the door in the same moment, say: it is tidied a second later
  RETURN sqlerrm;
END $$;

-- --- what a game may call -------------------------------------------------------------------------------------------
-- In all of them the caller is session_user: whatever he does, he cannot change it.

CREATE OR REPLACE FUNCTION get(path text) RETURNS text LANGUAGE plpgsql STABLE SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
BEGIN
  IF NOT is_operator() AND NOT may_read(get.path) THEN PERFORM refuse('read ' || get.path); END IF;
  RETURN (SELECT d.json FROM documents d WHERE d.path = get.path);
END $$;

-- A field of a document as a text: "accountLV.nick". Of a key that stands twice the last counts, as it does for a game.
CREATE OR REPLACE FUNCTION field(json text, name text) RETURNS text LANGUAGE sql IMMUTABLE AS $$
  SELECT json::pg_catalog.jsonb #>> pg_catalog.string_to_array(name, '.')
$$;

-- Each question is planned for itself: a plan that fits any field uses no index over one. Those hold the beginnings of
-- the values, for an index takes no long ones.
CREATE OR REPLACE FUNCTION list(collection text, field text, wanted text) RETURNS TABLE (path text, json text)
  LANGUAGE plpgsql STABLE SECURITY DEFINER SET search_path = cloud, pg_temp SET plan_cache_mode = force_custom_plan AS $$
BEGIN
  IF NOT is_operator() AND NOT may_read(collection) THEN PERFORM refuse('read ' || collection); END IF;
  IF field = '' THEN
    RETURN QUERY SELECT d.path, d.json FROM documents d WHERE d.parent = collection ORDER BY d.path;
  ELSE
    RETURN QUERY SELECT d.path, d.json FROM documents d
      WHERE d.parent = collection AND left(cloud.field(d.json, list.field), 100) = left(wanted, 100)
        AND cloud.field(d.json, list.field) = wanted ORDER BY d.path;
  END IF;
END $$;

-- Whether a game can read it: it refuses numbers beyond a double, and more than 200 levels. Nearly all texts hold nothing
-- that looks like such a number, and that is seen quickly.
CREATE OR REPLACE FUNCTION is_readable(json text, value jsonb) RETURNS boolean LANGUAGE plpgsql IMMUTABLE AS $$
BEGIN
  IF json ~ '[0-9][eE][+]?[0-9]{3}|[0-9]{200}'
      AND regexp_replace(json, '"([^"\\]|\\.)*"', '', 'g')  -- texts may hold anything
          ~ '[eE][+]?(2[89]|[3-9][0-9]|[0-9]{3})[0-9]|[0-9]{200}|[0-9.]{25}[eE][+]?[0-9]{3}' THEN
    RETURN false;
  END IF;
  RETURN NOT pg_catalog.jsonb_path_exists(value, 'strict $.**{200} ? (@.type() == "object" || @.type() == "array")');
END $$;

-- The JSON that a text holds; null when it is a text like any other.
CREATE OR REPLACE FUNCTION opened(value text) RETURNS json LANGUAGE plpgsql IMMUTABLE AS $$
BEGIN
  RETURN ltrim(value, U&'\FEFF')::json;
EXCEPTION WHEN invalid_text_representation THEN RETURN NULL;
END $$;

-- Whether nobody can read it in two ways. The rights look at values, a game at the text that is stored, and its records
-- find their fields in any letter case. So what others read is written in one way only: a whole number as its digits, and
-- no object has a field twice. That holds for JSON inside of texts, too, as reports have it. A few numbers, which
-- has_fraction names, may end in ".0". And nobody fills it up with blanks, which all others would have to read.
CREATE OR REPLACE FUNCTION is_plain(json text) RETURNS boolean LANGUAGE plpgsql IMMUTABLE AS $$
BEGIN
  IF json ~ '\s{2}' AND regexp_replace(json, '"([^"\\]|\\.)*"', '', 'g') ~ '\s{2}' THEN RETURN false; END IF;
  RETURN (WITH RECURSIVE part (name, value, kind, depth) AS (
      SELECT '', is_plain.json::json, json_typeof(is_plain.json::json), 1
      UNION ALL
      SELECT below.name, below.value, json_typeof(below.value), depth + 1 FROM part CROSS JOIN LATERAL (
        SELECT key, value FROM json_each(part.value) WHERE kind = 'object'
        UNION ALL SELECT part.name, value FROM json_array_elements(part.value) WHERE kind = 'array'
        UNION ALL SELECT part.name, cloud.opened(part.value #>> '{}') WHERE kind = 'string') AS below (name, value)
      WHERE depth <= 200 AND (kind IN ('object', 'array') OR (kind = 'string' AND part.value #>> '{}' LIKE '%{%')))
    SELECT bool_and(depth <= 200 AND CASE kind
      WHEN 'number' THEN value::text ~ '^(0|-?[1-9][0-9]*|-?(0|[1-9][0-9]*)[.][0-9]*[1-9])$'
        OR (value::text ~ '^(0|-?[1-9][0-9]*)[.]0$' AND cloud.has_fraction(name))
      -- Maps by numbers take "01" for 1.
      WHEN 'object' THEN (SELECT count(*) = count(DISTINCT ltrim(lower(key), '0')) FROM json_object_keys(value) AS key)
      ELSE true END) FROM part);
EXCEPTION WHEN data_exception OR program_limit_exceeded THEN RETURN false;  -- no JSON, or too deep
END $$;

-- What older clouds have let in, written as it should have been. Of a field that stands there twice the first counts, and
-- of that the last value.
CREATE OR REPLACE FUNCTION in_plain(value json) RETURNS text LANGUAGE plpgsql IMMUTABLE AS $$
DECLARE
  inner_one json;
BEGIN
  CASE json_typeof(value)
  WHEN 'object' THEN
    RETURN (SELECT '{' || coalesce(string_agg(to_json(key)::text || ':' || cloud.in_plain(field), ',' ORDER BY place), '') || '}'
      FROM (SELECT DISTINCT ON (key) key, field, place
            FROM (SELECT *, first_value(key) OVER (PARTITION BY ltrim(lower(key), '0') ORDER BY place) AS first
                  FROM json_each(value) WITH ORDINALITY AS stored (key, field, place)) AS twins
            WHERE key = first ORDER BY key, place DESC) AS once);
  WHEN 'array' THEN
    RETURN (SELECT '[' || coalesce(string_agg(cloud.in_plain(element), ',' ORDER BY place), '') || ']'
      FROM json_array_elements(value) WITH ORDINALITY AS stored (element, place));
  WHEN 'number' THEN
    RETURN trim_scale(value::text::numeric);
  WHEN 'string' THEN
    inner_one := CASE WHEN value #>> '{}' LIKE '%{%' THEN cloud.opened(value #>> '{}') END;
    RETURN CASE WHEN inner_one IS NULL THEN value::text ELSE to_json(cloud.in_plain(inner_one))::text END;
  ELSE
    RETURN value::text;
  END CASE;
EXCEPTION WHEN data_exception THEN RETURN value;  -- the database cannot look into all texts that a game reads
END $$;

-- What a player writes is looked at beside what there is. Two who write at once must not both pass: so they write as a
-- game does.
CREATE OR REPLACE FUNCTION is_alone() RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT pg_catalog.current_setting('transaction_isolation') = 'serializable'
$$;

-- So long somebody waits for a document that another one holds. Then the other one is cut off, and does not set this
-- aside: what a game writes it sends together with the end of its transaction, and holds for moments. The operators' program
-- works for everybody, and waits less.
CREATE OR REPLACE FUNCTION patience() RETURNS interval LANGUAGE sql STABLE AS $$
  SELECT CASE WHEN cloud.is_operator() THEN interval '1 second' ELSE interval '3 seconds' END
$$;
-- A document, or with a colon a live value; null removes it.
CREATE OR REPLACE FUNCTION put(path text, json text) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
  PERFORM pg_catalog.set_config('lock_timeout', (1000 * extract(epoch FROM cloud.patience()))::int::text, true);
  FOR attempt IN 1..2 LOOP
    BEGIN
      IF path LIKE ':%' THEN
        INSERT INTO cloud.live AS l (path, json) VALUES (substring(put.path FROM 2), put.json)
          ON CONFLICT ON CONSTRAINT live_pkey DO UPDATE SET json = excluded.json;
      ELSIF json IS NULL THEN
        DELETE FROM cloud.documents d WHERE d.path = put.path;
      ELSE
        INSERT INTO cloud.documents AS d (path, json) VALUES (put.path, put.json)
          ON CONFLICT ON CONSTRAINT documents_pkey DO UPDATE SET json = excluded.json;
      END IF;
      RETURN;
    EXCEPTION WHEN lock_not_available THEN
      IF attempt = 2 THEN RAISE; END IF;
    END;
    PERFORM pg_terminate_backend(pid, 500) FROM (
      SELECT DISTINCT a.pid FROM pg_stat_activity a JOIN pg_roles r ON r.rolname = a.usename JOIN pg_locks l ON l.pid = a.pid
      WHERE NOT r.rolsuper AND a.pid <> pg_backend_pid() AND l.mode = 'RowExclusiveLock'
        AND l.relation IN ('cloud.documents'::regclass, 'cloud.live'::regclass)
        AND clock_timestamp() - a.xact_start > 0.9 * cloud.patience()) AS holders;
  END LOOP;
END $$;

CREATE OR REPLACE FUNCTION write(path text, json text) RETURNS void LANGUAGE plpgsql SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
DECLARE
  old text;
  before jsonb;
  after jsonb;
BEGIN
  IF NOT is_operator() THEN
    IF NOT is_private(path) AND NOT is_plain(json) THEN PERFORM refuse('write ' || path); END IF;
    SELECT d.json INTO old FROM documents d WHERE d.path = write.path;
    before := old;
    after := json;
    IF write.path !~ '^[^/[:cntrl:]]+/[^/[:cntrl:]]+(/[^/[:cntrl:]]+/[^/[:cntrl:]]+)*$' OR length(write.path) > 400
        OR jsonb_typeof(after) IS DISTINCT FROM 'object' OR NOT is_readable(json, after) OR NOT is_alone() THEN
      PERFORM refuse('write ' || write.path);
    END IF;
    IF path LIKE '%\_GUILD/%' THEN
      json := as_stored(path, before, after, json);
      after := json;
    END IF;
    IF NOT may_write(path, before, after) THEN PERFORM refuse('write ' || path); END IF;
    PERFORM pace(), charge(octet_length(write.json), octet_length(write.json) - coalesce(octet_length(old), 0), can_wait(write.path));
  ELSIF path LIKE '%\_GUILD/%/MEMBER/%' THEN  -- whoever lets somebody in
    json := as_stored(path, (SELECT d.json FROM documents d WHERE d.path = write.path)::jsonb, json::jsonb, json);
  END IF;
  PERFORM put(path, json), tell(path);
END $$;

CREATE OR REPLACE FUNCTION remove(path text) RETURNS void LANGUAGE plpgsql SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
DECLARE
  old text;
BEGIN
  SELECT d.json INTO old FROM documents d WHERE d.path = remove.path;
  IF old IS NULL THEN RETURN; END IF;
  IF NOT is_operator() THEN
    IF NOT is_alone() OR NOT may_remove(remove.path, old::jsonb) THEN PERFORM refuse('remove ' || remove.path); END IF;
    PERFORM pace(), charge(0, -octet_length(old), false);
  END IF;
  PERFORM put(path, NULL), tell(path);
END $$;

CREATE OR REPLACE FUNCTION get_live(path text) RETURNS text LANGUAGE sql STABLE SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$ SELECT l.json FROM live l WHERE l.path = get_live.path $$;

CREATE OR REPLACE FUNCTION set_live(path text, json text) RETURNS void LANGUAGE plpgsql SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
DECLARE
  old text := get_live(path);
BEGIN
  IF NOT is_operator() THEN
    IF NOT is_plain(json) OR NOT is_readable(json, json::jsonb) OR NOT is_alone()
        OR NOT may_set_live(path, old::jsonb, json::jsonb) THEN
      PERFORM refuse('write ' || path);
    END IF;
    PERFORM charge(octet_length(json), octet_length(json) - coalesce(octet_length(old), 0), false);
  END IF;
  PERFORM put(':' || path, json), tell(':' || path);
END $$;

-- What a device keeps for itself.
CREATE OR REPLACE FUNCTION get_kept(name text) RETURNS text LANGUAGE sql STABLE SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
  SELECT k.json FROM kept k WHERE k.owner = session_user AND k.name = get_kept.name
$$;
CREATE OR REPLACE FUNCTION keep(name text, json text) RETURNS void LANGUAGE plpgsql SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
BEGIN
  IF NOT is_operator() THEN
    PERFORM charge(octet_length(json), octet_length(json) - coalesce(octet_length(get_kept(name)), -octet_length(name)),
                   false);
  END IF;
  INSERT INTO kept AS k VALUES (session_user, keep.name, keep.json)
    ON CONFLICT ON CONSTRAINT kept_pkey DO UPDATE SET json = excluded.json;
END $$;

-- For the operators: what happens in the game.
CREATE OR REPLACE FUNCTION log_event(at bigint, name text, parameter text) RETURNS void LANGUAGE plpgsql SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
BEGIN
  IF NOT is_operator() THEN
    PERFORM charge(octet_length(name) + octet_length(parameter), octet_length(name) + octet_length(parameter) + 50, true);
  END IF;
  INSERT INTO events (at, owner, name, parameter) VALUES (log_event.at, session_user, log_event.name, log_event.parameter);
END $$;

-- From now on the caller's connection hears of changes: of a document, a collection, or with a colon a live value.
CREATE OR REPLACE FUNCTION watch(path text) RETURNS text LANGUAGE plpgsql SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
BEGIN
  IF is_quiet(path) OR (path NOT LIKE ':%' AND NOT is_operator() AND NOT may_read(path)) THEN
    PERFORM refuse('watch ' || path);
  END IF;
  EXECUTE format('LISTEN %I', channel(path));
  RETURN channel(path);
END $$;

-- A request to the program of the operators. Whose it is stands beside it, whatever the body says.
CREATE OR REPLACE FUNCTION ask(port int, path text, body text) RETURNS bigint LANGUAGE plpgsql SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
DECLARE
  number bigint;
  so_far int;
BEGIN
  IF octet_length(path) + octet_length(body) > most('request') OR (body <> '' AND NOT is_plain(body)) THEN
    PERFORM refuse('ask ' || left(path, 100));
  END IF;
  -- Whoever answers may store for ever what he is told: so that weighs more.
  PERFORM charge(30 * octet_length(body), 0, false);
  UPDATE player p SET minute = date_trunc('minute', now()),
      asked = CASE WHEN p.minute = date_trunc('minute', now()) THEN p.asked ELSE 0 END + 1
    WHERE p.id = session_user RETURNING p.asked INTO so_far;
  IF so_far > most('requests in a minute')
      OR (SELECT count(*) FROM request r WHERE r.player = session_user) >= most('requests') THEN
    PERFORM refuse('ask so much at once');
  END IF;
  INSERT INTO request (player, port, path, body) VALUES (session_user, ask.port, ask.path, ask.body)
    RETURNING id INTO number;
  PERFORM pg_notify('requests', '');
  EXECUTE format('LISTEN %I', 'answers of ' || session_user);
  RETURN number;
END $$;
CREATE OR REPLACE FUNCTION take_answer(number bigint) RETURNS TABLE (done boolean, answer text) LANGUAGE sql
  SECURITY DEFINER SET search_path = cloud, pg_temp AS $$
  DELETE FROM request r WHERE r.id = number AND r.player = session_user AND r.done IS NOT NULL RETURNING r.done, r.answer
$$;

CREATE OR REPLACE FUNCTION clock() RETURNS bigint LANGUAGE sql STABLE AS $$
  SELECT floor(extract(epoch FROM clock_timestamp()) * 1000)::bigint
$$;

-- Makes a player, whose secret nobody else will ever see. Errors say nothing of it.
CREATE OR REPLACE FUNCTION sign_up(OUT id text, OUT secret text) LANGUAGE plpgsql SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$
DECLARE
  so_far int;
BEGIN
  IF NOT (SELECT has_room FROM disk) THEN PERFORM put_off(); END IF;
  DELETE FROM entries e WHERE (e.hour, e.address) IN (  -- whoever signs up and does not come to an end holds up nobody
    SELECT o.hour, o.address FROM entries o WHERE o.hour < date_trunc('hour', now()) FOR UPDATE SKIP LOCKED);
  INSERT INTO entries AS e VALUES (date_trunc('hour', now()), address_of(inet_client_addr()), 1)
    ON CONFLICT ON CONSTRAINT entries_pkey DO UPDATE SET count = e.count + 1 RETURNING e.count INTO so_far;
  IF so_far > most('sign-ups of an address in an hour')
      OR (SELECT sum(e.count) FROM entries e) > most('sign-ups in an hour')
      OR (SELECT count(*) FROM player) >= most('players')
      OR (SELECT count(*) FROM player p WHERE p.address = address_of(inet_client_addr())) >= most('players of an address') THEN
    RAISE EXCEPTION 'too many have signed up' USING ERRCODE = 'insufficient_privilege';
  END IF;
  id := 'p' || left(replace(gen_random_uuid()::text, '-', ''), 27);
  secret := replace(gen_random_uuid()::text || gen_random_uuid()::text, '-', '');
  BEGIN
    EXECUTE format('CREATE ROLE %I LOGIN PASSWORD %L CONNECTION LIMIT 6 IN ROLE players', id, secret);
  EXCEPTION WHEN OTHERS THEN
    RAISE EXCEPTION 'nobody can sign up now';
  END;
  INSERT INTO player (id, address) VALUES (sign_up.id, address_of(inet_client_addr()));
END $$;


-- --- who may call what ----------------------------------------------------------------------------------------------
-- What a caller has set for his session reaches none of them: it would change when an hour begins, and what the texts in these
-- files mean.
DO $$
DECLARE
  one regprocedure;
BEGIN
  FOR one IN SELECT oid FROM pg_proc WHERE pronamespace = 'cloud'::regnamespace AND prosecdef LOOP
    EXECUTE format('ALTER FUNCTION %s SET timezone = ''UTC''', one);
    EXECUTE format('ALTER FUNCTION %s SET standard_conforming_strings = on', one);
  END LOOP;
END $$;
REVOKE ALL ON ALL TABLES IN SCHEMA cloud FROM PUBLIC, players, door;
REVOKE ALL ON ALL SEQUENCES IN SCHEMA cloud FROM PUBLIC, players, door;
REVOKE ALL ON ALL FUNCTIONS IN SCHEMA cloud FROM PUBLIC, players, door;
GRANT EXECUTE ON FUNCTION get, list, write, remove, get_live, set_live, get_kept, keep, log_event, watch, ask, take_answer, clock
  TO players;
GRANT EXECUTE ON FUNCTION sign_up TO door;
COMMIT;
