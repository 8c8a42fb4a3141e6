-- Who goes: somebody who has signed up and then never played leaves his place to others, and the operators remove whom they
-- want to. Comes after cloud.sql and rights.sql.
SET client_min_messages = warning;
BEGIN;
SET LOCAL search_path = cloud;

-- --- a player, whole ------------------------------------------------------------------------------------------------

-- His documents: accounts, backups, letters, rows in rankings, what the server still owes him. Nobody else has his id.
CREATE OR REPLACE FUNCTION documents_of(who text) RETURNS text[] LANGUAGE sql STABLE AS $$
  SELECT ARRAY(SELECT d.path FROM cloud.documents d WHERE position(who IN d.path) > 0)
$$;

-- What others keep may name him: a fight against him, a mission that he has helped with, a line in the chat. It stays
-- theirs, with an id that nobody has.
CREATE OR REPLACE FUNCTION without(json text, who text) RETURNS text LANGUAGE sql IMMUTABLE AS $$
  SELECT replace(json, who, 'p' || left(md5(who), 27))
$$;

-- His guilds go on under the next one. What they are must not change until that is done.
CREATE OR REPLACE FUNCTION clear_away(who text) RETURNS void LANGUAGE plpgsql AS $$
DECLARE
  paths text[];
BEGIN
  PERFORM FROM cloud.documents g WHERE g.path IN (
      SELECT substring(d.path FROM '^[^/]+/[^/]+') FROM cloud.documents d
      WHERE split_part(d.path, '/', 4) = who AND d.path LIKE '%\_GUILD/%/MEMBER/%')
    ORDER BY g.path FOR UPDATE;
  PERFORM cloud.leave_others(who, branch, '') FROM unnest(cloud.live_branches()) AS branch;
  paths := cloud.documents_of(who);
  DELETE FROM cloud.documents WHERE path = ANY (paths);
  PERFORM cloud.tell(path) FROM unnest(paths) AS path;
  WITH changed AS (UPDATE cloud.live l SET json = cloud.without(l.json, who) WHERE position(who IN l.json) > 0 RETURNING l.path)
    SELECT array_agg(path) INTO paths FROM changed;
  PERFORM cloud.tell(':' || path) FROM unnest(paths) AS path;
END $$;

CREATE OR REPLACE FUNCTION forget(who text) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
  PERFORM pg_terminate_backend(pid) FROM pg_stat_activity WHERE usename = who;
  PERFORM cloud.clear_away(who);
  DELETE FROM cloud.kept WHERE owner = who;
  DELETE FROM cloud.request WHERE player = who;
  DELETE FROM cloud.events WHERE owner = who;
  DELETE FROM cloud.posted WHERE who IN (sender, receiver);
  DELETE FROM cloud.deeds WHERE player = who OR position(who IN what) > 0;
  DELETE FROM cloud.player WHERE id = who;
  IF to_regrole(quote_ident(who)) IS NOT NULL THEN
    EXECUTE format('DROP OWNED BY %I', who);  -- a role on which something depends cannot go
    EXECUTE format('DROP ROLE %I', who);
  END IF;
END $$;

-- Somebody may hold what has to be changed: then nothing is, and it can be tried again.
CREATE OR REPLACE FUNCTION try_to_clear_away(who text) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
  PERFORM cloud.clear_away(who);
EXCEPTION WHEN lock_not_available OR deadlock_detected THEN NULL;
END $$;

-- `./serve forget NAME`. He may have stored gigabytes, and others play on: so it goes in small steps, the account with his name
-- late and his place among the players last. Whoever is interrupted begins again.
CREATE OR REPLACE PROCEDURE remove_player(who text) LANGUAGE plpgsql AS $$
DECLARE
  paths text[];
  path_of_one text;
  moment timestamptz;
BEGIN
  PERFORM set_config('lock_timeout', '30s', false);
  UPDATE cloud.player SET leaves = true WHERE id = who;
  PERFORM FROM pg_authid WHERE rolname = who FOR UPDATE;  -- he may be changing his password at this very moment
  IF FOUND THEN EXECUTE format('ALTER ROLE %I NOLOGIN', who); END IF;
  COMMIT;
  PERFORM pg_terminate_backend(pid, 2000) FROM pg_stat_activity WHERE usename = who;
  DELETE FROM cloud.request WHERE player = who;
  COMMIT;
  paths := ARRAY(SELECT path FROM unnest(cloud.documents_of(who)) AS path WHERE path !~ '^[A-Z]+_(USER/[^/]+$|GUILD/)');
  FOR start IN 1 .. cardinality(paths) BY 100 LOOP
    DELETE FROM cloud.documents WHERE path = ANY (paths[start : start + 99]);
    COMMIT;
  END LOOP;
  -- The prize of a first kill that still waits for him is nobody's.
  UPDATE cloud.documents d SET json = cloud.with_fields(d.json, '{"prize": 0}')
    WHERE d.parent = ANY (ARRAY(SELECT branch || '_RAID_FIRST_KILL' FROM unnest(cloud.live_branches()) AS branch))
      AND cloud.field(d.json, 'account') = who AND cloud.field(d.json, 'prize') IS NULL;
  COMMIT;
  -- A guild itself names him only as long as he leads it.
  paths := ARRAY(SELECT path FROM cloud.documents WHERE position(who IN json) > 0 AND position(who IN path) = 0
                 AND path !~ '^[A-Z]+_GUILD/[^/]+$');
  FOREACH path_of_one IN ARRAY paths LOOP
    UPDATE cloud.documents d SET json = cloud.without(d.json, who) WHERE d.path = path_of_one AND position(who IN d.json) > 0;
    PERFORM cloud.tell(path_of_one);
    COMMIT;
  END LOOP;
  -- What has begun before, the end of a season, say, may still write something for him: so this looks again when it is over.
  LOOP
    paths := cloud.documents_of(who);
    EXIT WHEN paths = '{}';
    PERFORM cloud.try_to_clear_away(who);
    COMMIT;
    moment := clock_timestamp();
    WHILE clock_timestamp() < moment + interval '30 seconds' AND EXISTS (
        SELECT FROM pg_stat_activity WHERE backend_type = 'client backend' AND pid <> pg_backend_pid() AND xact_start < moment) LOOP
      PERFORM pg_sleep(0.1);
      COMMIT;
    END LOOP;
  END LOOP;
  PERFORM cloud.forget(who);
END $$;

-- --- whom the operators mean ----------------------------------------------------------------------------------------

CREATE OR REPLACE FUNCTION accounts_of(who text) RETURNS TABLE (branch text, json text) LANGUAGE sql STABLE AS $$
  SELECT branch, d.json FROM unnest(cloud.live_branches()) AS branch JOIN cloud.documents d ON d.path = branch || '_USER/' || who
$$;

-- Those with this id or name, and what they would lose. An account holds what its player has written there: nothing of it
-- may steer a terminal.
CREATE OR REPLACE FUNCTION who_is(word text) RETURNS TABLE (id text, about text) LANGUAGE sql STABLE AS $$
  SELECT p.id, regexp_replace(concat_ws(', ',
      (SELECT string_agg(DISTINCT 'called ' || left(cloud.field(a.json, 'accountLV.nick'), 20), ', ') FROM cloud.accounts_of(p.id) AS a),
      (SELECT 'wave ' || max(cloud.whole(cloud.field(a.json, 'loopStageNum.NowMax'))) FROM cloud.accounts_of(p.id) AS a),
      (SELECT string_agg('in the guild ' || left(cloud.guild_field(substring(d.path FROM '^[^/]+/[^/]+'), 'name'), 20), ', ')
       FROM cloud.documents d WHERE split_part(d.path, '/', 4) = p.id AND d.path LIKE '%\_GUILD/%/MEMBER/%'),
      (SELECT count(*) || ' documents with ' || round(coalesce(sum(octet_length(d.json)), 0) / 1000000.0, 1) || ' MB'
       FROM cloud.documents d WHERE position(p.id IN d.path) > 0),
      'here since ' || p.since::date), '[\u0001-\u001f\u007f-\u009f]', '', 'g')
  FROM cloud.player p WHERE word <> '' AND (p.id = word OR p.id IN (
    SELECT split_part(named.path, '/', 2)
    FROM unnest(cloud.live_branches()) AS branch, cloud.list(branch || '_USER', 'accountLV.nick', word) AS named))
$$;

-- Those from an address for whom no game has stored an account: the first that it stores has some 4700 letters already. Who
-- came within the last hour may still be on the way to it.
CREATE OR REPLACE FUNCTION unplayed_from(place text) RETURNS SETOF text LANGUAGE sql STABLE AS $$
  SELECT p.id FROM cloud.player p, LATERAL (SELECT max(octet_length(a.json)) AS length FROM cloud.accounts_of(p.id) AS a) AS stored
  WHERE p.address = place AND (stored.length < 4000 OR (stored.length IS NULL AND p.since < now() - interval '1 hour'))
$$;

-- --- newcomers ------------------------------------------------------------------------------------------------------

-- Whoever has a name or has won a wave plays. All accounts that a game has stored hold heroes, and soon grow long: so only
-- short ones are read.
CREATE OR REPLACE FUNCTION is_newcomer(id text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT NOT EXISTS (SELECT FROM unnest(cloud.live_branches()) AS branch
                     JOIN cloud.documents d ON d.path = branch || '_USER/' || is_newcomer.id
                     WHERE CASE WHEN octet_length(d.json) > 10000 THEN true
                       ELSE coalesce(cloud.field(d.json, 'characters'), '{}') <> '{}'
                         AND (coalesce(cloud.field(d.json, 'accountLV.nick'), '') <> ''
                              OR coalesce(cloud.field(d.json, 'loopStageNum.NowMax'), '') <> '1') END)
$$;

-- Removes up to five who have stored nothing for so long, and answers how many. The program of the operators does it every
-- minute; `./serve forget` does it at once.
DROP FUNCTION IF EXISTS forget_newcomers();
CREATE OR REPLACE FUNCTION forget_newcomers(away interval DEFAULT '1 day') RETURNS int LANGUAGE plpgsql AS $$
DECLARE
  one text;
  gone int := 0;
BEGIN
  FOR one IN SELECT p.id FROM cloud.player p WHERE greatest(p.since, p.wrote_at) < now() - away AND cloud.is_newcomer(p.id)
             ORDER BY random() LIMIT 5 LOOP
    BEGIN
      PERFORM cloud.forget(one);
      gone := gone + 1;
    EXCEPTION WHEN OTHERS THEN
      RAISE WARNING '% stays for now: %', one, sqlerrm;  -- and keeps nobody else here
    END;
  END LOOP;
  RETURN gone;
END $$;

-- For who comes back and finds the door shut: whether he is to sign up anew.
CREATE OR REPLACE FUNCTION knows(id text) RETURNS boolean LANGUAGE sql STABLE SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$ SELECT EXISTS (SELECT FROM player p WHERE p.id = knows.id AND NOT p.leaves) $$;

REVOKE ALL ON ALL ROUTINES IN SCHEMA cloud FROM PUBLIC;
GRANT EXECUTE ON FUNCTION knows TO door;
COMMIT;
