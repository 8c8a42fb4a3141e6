-- Who may do what in a shared cloud: what a player's game does, and nothing else. engine/cloud/shared/cloud.sql asks
-- before each call of a player; operators are not asked. Whatever is not named here can be read, and only operators write
-- it. The caller is session_user.
SET client_min_messages = warning;
BEGIN;
SET LOCAL search_path = cloud;

-- Those of LiveBranches.h; a test holds them together. What their guilds share stands under the first one.
CREATE OR REPLACE FUNCTION live_branches() RETURNS text[] LANGUAGE sql IMMUTABLE AS $$ SELECT ARRAY['LIVE', 'LIVEESA'] $$;

-- To find out whether a name is taken, as cloud.list asks. Older clouds let somebody have one that is too long for an index.
DROP INDEX IF EXISTS documents_by_nick;  -- theirs, which answers another question
DO $$ BEGIN
  EXECUTE 'CREATE INDEX IF NOT EXISTS documents_by_name ON documents (parent, left(cloud.field(json, ''accountLV.nick''), 100)) '
          'WHERE parent IN (' || (SELECT string_agg(quote_literal(branch || '_USER'), ', ') FROM unnest(cloud.live_branches()) AS branch) || ')';
END $$;

-- To find the guilds that somebody belongs to.
CREATE INDEX IF NOT EXISTS documents_by_member ON documents (split_part(path, '/', 4)) WHERE path LIKE '%\_GUILD/%/MEMBER/%';

-- What a player has done in the transaction that still runs: some of what else he may do follows from it.
CREATE TABLE IF NOT EXISTS deeds (player text, what text, guild text NOT NULL, together xid8 NOT NULL, number int NOT NULL,
                                  PRIMARY KEY (player, what));
-- Older clouds have these.
DROP TABLE IF EXISTS leaving;
DROP FUNCTION IF EXISTS may_change_guild(text, jsonb, jsonb), may_write_member(text, text, jsonb, jsonb), is_outdated(text),
  is_member_of_either(text, text), leads_either(text, text), may_end_either(text, text), may_send_letter(text, text),
  leave_others(text, text);
CREATE OR REPLACE FUNCTION note(what text, guild text, number int) RETURNS void LANGUAGE sql AS $$
  INSERT INTO cloud.deeds VALUES (session_user, what, guild, pg_current_xact_id(), number)
    ON CONFLICT ON CONSTRAINT deeds_pkey
    DO UPDATE SET guild = excluded.guild, together = excluded.together, number = excluded.number
$$;
CREATE OR REPLACE FUNCTION noted(what text, guild text) RETURNS int LANGUAGE sql STABLE AS $$
  SELECT d.number FROM cloud.deeds d WHERE d.player = session_user AND d.what = noted.what AND d.guild = noted.guild
    AND d.together = pg_current_xact_id_if_assigned()
$$;

-- Of an account others see the heroes; its letters, logs and sessions are the player's own.
CREATE OR REPLACE FUNCTION may_read(path text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT CASE
    WHEN parts[1] LIKE '%\_USER' THEN cardinality(parts) <= 2 OR parts[2] = session_user
    WHEN parts[1] LIKE '%\_BACKUP' THEN parts[2] IS NOT DISTINCT FROM session_user
    WHEN parts[1] LIKE '%\_LOG' THEN false
    ELSE true END
  FROM (SELECT string_to_array(path, '/') AS parts) AS cut
$$;

-- His account, its backups and logs. What others read of it they find by the same names as he does.
CREATE OR REPLACE FUNCTION is_private(path text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT parts[1] LIKE '%\_LOG' OR (parts[1] ~ '_(USER|BACKUP)$' AND parts[2] = session_user)
  FROM (SELECT string_to_array(path, '/') AS parts) AS cut
$$;

-- Points that grow by parts of one, and speeds and seconds in an announcement: games write them as "20.0".
CREATE OR REPLACE FUNCTION has_fraction(field text) RETURNS boolean LANGUAGE sql IMMUTABLE AS $$
  SELECT field IN ('earnScore', 'CurrentPoint', 'RemainTime', 'MoveSpdChatting', 'MoveSpdInGame')
$$;

-- What changes with every save, and nobody can watch: accounts, their logs, backups and rows in rankings. Letters and
-- sessions are heard.
CREATE OR REPLACE FUNCTION is_quiet(path text) RETURNS boolean LANGUAGE sql IMMUTABLE AS $$
  SELECT (parts[1] LIKE '%\_USER' AND (cardinality(parts) <= 2 OR parts[3] NOT IN ('mailBox', 'ConnectTime')))
      OR parts[1] ~ '_(BACKUP|LOG|RANKING|RECORD)$'
  FROM (SELECT string_to_array(path, '/') AS parts) AS cut
$$;

-- What is put off while the disk has little room: letters to others, logs and backups. That a letter has been taken is
-- stored with the account, and belongs to it.
CREATE OR REPLACE FUNCTION can_wait(path text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT parts[1] ~ '_(BACKUP|LOG)$' OR (parts[1] LIKE '%\_USER' AND (parts[2] <> session_user
      OR coalesce(parts[3] ILIKE '%\_LOG' AND parts[3] <> 'mailBox_Log', false)))
  FROM (SELECT string_to_array(path, '/') AS parts) AS cut
$$;

-- How many letters somebody has written to somebody else on a day, or pieces of news to his guild. Nobody has so much to
-- say that others drown in it.
CREATE TABLE IF NOT EXISTS posted (sender text, receiver text, day date NOT NULL, count int NOT NULL,
                                   PRIMARY KEY (sender, receiver));
CREATE OR REPLACE FUNCTION may_post(receiver text, most bigint) RETURNS boolean LANGUAGE sql AS $$
  INSERT INTO cloud.posted AS p VALUES (session_user, receiver, (now() AT TIME ZONE 'UTC')::date, 1)
    ON CONFLICT ON CONSTRAINT posted_pkey DO UPDATE SET day = excluded.day,
      count = CASE p.day WHEN excluded.day THEN p.count ELSE 0 END + 1 RETURNING count <= most
$$;

-- --- names --- each belongs to one account

-- All branches in which a name must not stand twice, when it stands in this one.
CREATE OR REPLACE FUNCTION branches_with_names_of(branch text) RETURNS text[] LANGUAGE sql IMMUTABLE AS $$
  SELECT CASE WHEN branch = ANY (cloud.live_branches()) THEN cloud.live_branches() ELSE ARRAY[branch] END
$$;

CREATE OR REPLACE FUNCTION is_anothers(branch text, nick text) RETURNS boolean LANGUAGE plpgsql STABLE
  SET plan_cache_mode = force_custom_plan AS $$
DECLARE
  users text;
BEGIN
  FOREACH users IN ARRAY cloud.branches_with_names_of(branch) LOOP
    users := users || '_USER';
    IF EXISTS (SELECT FROM cloud.documents d WHERE d.parent = users AND left(cloud.field(d.json, 'accountLV.nick'), 100) = left(nick, 100)
                 AND d.path <> users || '/' || session_user) THEN
      RETURN true;
    END IF;
  END LOOP;
  RETURN false;
END $$;

-- The name that a player had before. Something may still be on its way under it.
ALTER TABLE player ADD COLUMN IF NOT EXISTS former text;
CREATE OR REPLACE FUNCTION is_own_name(branch text, nick text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT coalesce(nick = cloud.field((SELECT d.json FROM cloud.documents d WHERE d.path = branch || '_USER/' || session_user),
                                     'accountLV.nick'), false)
      OR coalesce(nick = (SELECT p.former FROM cloud.player p WHERE p.id = session_user)
                  AND NOT cloud.is_anothers(branch, nick), false)
$$;

-- What the game's own windows let somebody type, sign for sign; NamesOnServer_test.cpp holds them together. Letters of any
-- script, digits, and Thai vowels and tones behind a letter; no letter that shows nothing, and none that the fonts lack.
CREATE OR REPLACE FUNCTION is_name(nick text) RETURNS boolean LANGUAGE sql IMMUTABLE AS $$
  SELECT nick COLLATE "und-x-icu" ~ '^[[:alpha:]0-9\u00c0-\u024f\u0e31-\u0e3a\u0e47-\u0e4e]{2,12}$'
     AND nick !~ '^[\u0e31\u0e34-\u0e3a\u0e47-\u0e4e]|[\u115f\u1160\u3164\uffa0\U00010000-\U0010ffff]'
$$;
CREATE OR REPLACE FUNCTION is_guild_name(name text) RETURNS boolean LANGUAGE sql IMMUTABLE AS $$
  SELECT name ~ '^[0-9A-Za-z\u3131-\u3163\uac00-\ud7a3]{2,12}$'
$$;

CREATE OR REPLACE FUNCTION may_be_called(branch text, old jsonb, new jsonb) RETURNS boolean LANGUAGE plpgsql AS $$
DECLARE
  before constant text := old->'accountLV'->>'nick';
  nick constant text := new->'accountLV'->>'nick';
BEGIN
  IF before IS NOT DISTINCT FROM nick THEN RETURN true; END IF;
  IF nick IS NOT NULL AND (jsonb_typeof(new->'accountLV'->'nick') <> 'string' OR NOT cloud.is_name(nick)
                           OR cloud.is_anothers(branch, nick)) THEN
    RETURN false;
  END IF;
  UPDATE cloud.player SET former = before WHERE id = session_user;
  RETURN true;
END $$;

-- --- what may stand in a document --- only the values that the game writes there: what one game takes for a number
-- another takes for 0

CREATE OR REPLACE FUNCTION fits(value jsonb, kind text, branch text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT coalesce(CASE kind
    WHEN 'bit' THEN value::text IN ('0', '1')
    WHEN 'number' THEN CASE WHEN value::text ~ '^-?[0-9]{1,10}$' THEN value::numeric BETWEEN -2147483648 AND 2147483647 END
    WHEN 'count' THEN value::text ~ '^[0-9]{1,9}$'
    WHEN 'wave' THEN value::text ~ '^[0-9]{1,6}$'  -- the members' are added up
    WHEN 'time' THEN value::text ~ '^[0-9]{1,11}$'
    WHEN 'time or none' THEN value::text ~ '^([0-9]{1,11}|null)$'
    WHEN 'text' THEN jsonb_typeof(value) = 'string' AND length(value #>> '{}') <= 100
    WHEN 'name' THEN jsonb_typeof(value) = 'string' AND cloud.is_own_name(branch, value #>> '{}') END, false)
$$;

-- `kinds`: of all fields that there may be. What has not changed may be as it is.
CREATE OR REPLACE FUNCTION all_fit(kinds jsonb, old jsonb, new jsonb, branch text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT coalesce(bool_and(cloud.fits(new->key, kinds->>key, branch)), true)
  FROM jsonb_object_keys(coalesce(old, '{}') || new) AS key WHERE old->key IS DISTINCT FROM new->key
$$;

CREATE OR REPLACE FUNCTION whole(value text) RETURNS numeric LANGUAGE sql IMMUTABLE AS $$
  SELECT CASE WHEN value ~ '^-?[0-9]{1,18}$' THEN value::numeric ELSE 0 END
$$;

-- Games go by the clock of the server, but not to the second.
CREATE OR REPLACE FUNCTION latest() RETURNS numeric LANGUAGE sql STABLE AS $$ SELECT cloud.clock() / 1000 + 600.0 $$;
-- The game's calendar has its midnight at 15:00 UTC.
CREATE OR REPLACE FUNCTION day_end(moment numeric) RETURNS numeric LANGUAGE sql IMMUTABLE AS $$
  SELECT (floor((moment + 32400) / 86400) + 1) * 86400 - 32400
$$;

-- --- what the sheets say of guilds --- GuildRights_test.cpp holds them together

CREATE OR REPLACE FUNCTION places(exp numeric) RETURNS int LANGUAGE sql IMMUTABLE AS $$
  SELECT 10 + width_bucket(exp, ARRAY[300, 800, 1500, 2400, 3500, 4800, 6300, 8000, 9900, 12000, 14300, 16800, 19500, 22400,
                                      25500, 28800, 32300, 36000, 39900]::numeric[])
$$;
CREATE OR REPLACE FUNCTION most_in_guilds(what text) RETURNS int LANGUAGE sql IMMUTABLE AS $$
  SELECT CASE what WHEN 'missions' THEN 11 WHEN 'exp of a mission' THEN 50 WHEN 'points of a level' THEN 3
    WHEN 'score of a raid' THEN 3162 WHEN 'raids in a day' THEN 2 WHEN 'seconds out' THEN 86400 END
$$;
-- The boxes that members fill: the points that each takes, and what is in it.
CREATE OR REPLACE FUNCTION boxes() RETURNS TABLE (idx text, points int, item jsonb) LANGUAGE sql IMMUTABLE AS $$
  VALUES ('1', 20, '{"type": "99", "value": "5", "count": "1"}'::jsonb),
         ('2', 40, '{"type": "99", "value": "5", "count": "2"}'),
         ('3', 80, '{"type": "99", "value": "5", "count": "4"}')
$$;

-- --- guilds --- `guild` is the path of one; a membership of 0 is that of a member, 1 that of an applicant

CREATE OR REPLACE FUNCTION guild_field(guild text, name text) RETURNS text LANGUAGE sql STABLE AS $$
  SELECT d.json::jsonb->>name FROM cloud.documents d WHERE d.path = guild
$$;
-- Ids out of documents come here, too, and must not lead elsewhere.
CREATE OR REPLACE FUNCTION belongs_to(guild text, member text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT guild ~ '^[A-Z]+_GUILD/[^/]+$' AND member !~ '/'
     AND coalesce(cloud.guild_field(guild || '/MEMBER/' || member, 'mbship') = '0', false)
$$;
-- Who has left may still tell the others so, until the end of the same transaction.
CREATE OR REPLACE FUNCTION is_member(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT cloud.belongs_to(guild, session_user) OR cloud.noted('leaves', guild) IS NOT NULL
$$;
CREATE OR REPLACE FUNCTION leads(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT coalesce(cloud.guild_field(guild, 'mstuid') = session_user, false)
$$;
CREATE OR REPLACE FUNCTION members(guild text) RETURNS TABLE (uid text, entry jsonb) LANGUAGE sql STABLE AS $$
  SELECT split_part(all_of_it.path, '/', 4), all_of_it.entry
  FROM (SELECT d.path, d.json::jsonb AS entry FROM cloud.documents d WHERE d.parent = members.guild || '/MEMBER') AS all_of_it
  WHERE all_of_it.entry->>'mbship' = '0'
$$;
-- Who leads when the master has gone: who belongs to it longest, as the server has noted. Of those from before it did the
-- one with the best rank, and one whom nobody plays only when no player is left.
CREATE OR REPLACE FUNCTION heir(guild text) RETURNS TABLE (uid text, name text) LANGUAGE sql STABLE AS $$
  SELECT m.uid, m.entry->>'name' FROM cloud.members(guild) AS m WHERE m.uid <> cloud.guild_field(guild, 'mstuid')
  ORDER BY m.uid LIKE '~%', cloud.whole(m.entry->>'since'), cloud.whole(m.entry->>'rank'), m.uid COLLATE "C" LIMIT 1
$$;

-- Another live branch has a guild of the same id. They share what they raid and where they stand: whoever had a second
-- one would speak for the first.
CREATE OR REPLACE FUNCTION has_twin(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT branch = ANY (cloud.live_branches()) AND EXISTS (
    SELECT FROM unnest(array_remove(cloud.live_branches(), branch)) AS other
    JOIN cloud.documents d ON d.path = other || '_GUILD/' || split_part(guild, '/', 2))
  FROM (SELECT regexp_replace(split_part(guild, '/', 1), '_GUILD$', '') AS branch) AS own
$$;

-- Each name stands once, and nobody leads two of a branch: who plays on both servers has a guild on each.
CREATE OR REPLACE FUNCTION may_found_guild(branch text, guild text, new jsonb) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT split_part(guild, '/', 2) ~ '^[A-Za-z0-9]{1,40}$' AND new->>'mstuid' = session_user
     AND new ?& ARRAY['name', 'notice', 'jistage', 'jitype', 'flbg', 'flicon', 'flcolor', 'create', 'msinitt', 'mstname']
     AND cloud.is_guild_name(new->>'name') AND cloud.is_own_name(branch, new->>'mstname')
     AND new->>'exp' = '0' AND cloud.whole(new->>'skpt') BETWEEN 0 AND cloud.most_in_guilds('points of a level')
     AND new->>'memcnt' = '1' AND cloud.whole(new->>'msinitt') <= cloud.day_end(cloud.latest()) AND NOT cloud.has_twin(guild)
     AND NOT EXISTS (SELECT FROM unnest(cloud.branches_with_names_of(branch)) AS other
                     JOIN cloud.documents d ON d.parent = other || '_GUILD'
                     WHERE cloud.field(d.json, 'name') = new->>'name'
                        OR (other = branch AND cloud.field(d.json, 'mstuid') = session_user))
$$;

-- Members make it only more, and by no more than they have just done for it. What it is only its master decides.
CREATE OR REPLACE FUNCTION may_change_guild(branch text, guild text, old jsonb, new jsonb) RETURNS boolean
  LANGUAGE plpgsql AS $$
DECLARE
  leads constant boolean := coalesce(old->>'mstuid' = session_user, false);
  next record;
  more numeric;
  field text;
BEGIN
  IF NOT cloud.all_fit('{"name": "text", "notice": "text", "jistage": "number", "jitype": "bit", "flbg": "number",
                         "flicon": "number", "flcolor": "number", "exp": "count", "skpt": "count", "mstuid": "text",
                         "mstname": "text", "msticon": "number", "create": "time", "msinitt": "time", "memcnt": "count",
                         "tpinitt": "time"}', old, new, branch) THEN
    RETURN false;
  END IF;
  IF old IS NULL THEN
    PERFORM cloud.leave_others(session_user, branch, guild);
    RETURN cloud.may_found_guild(branch, guild, new);
  END IF;
  IF NOT leads AND NOT cloud.is_member(guild) THEN RETURN false; END IF;
  IF old->'mstuid' IS DISTINCT FROM new->'mstuid' THEN
    SELECT * INTO next FROM cloud.heir(guild);
    IF cloud.belongs_to(guild, old->>'mstuid') OR new->>'mstuid' IS DISTINCT FROM next.uid
        OR new->>'mstname' IS DISTINCT FROM next.name THEN
      RETURN false;
    END IF;
    old := old || jsonb_build_object('mstuid', next.uid, 'mstname', next.name);
  END IF;
  FOR field IN SELECT key FROM jsonb_object_keys(old || new) AS key WHERE old->key IS DISTINCT FROM new->key LOOP
    more := cloud.whole(new->>field) - cloud.whole(old->>field);
    IF NOT coalesce(CASE
      WHEN field IN ('notice', 'jistage', 'jitype', 'flbg', 'flicon', 'flcolor', 'msticon') THEN leads
      WHEN field = 'mstname' THEN leads AND cloud.is_own_name(branch, new->>'mstname')
      WHEN field = 'exp' THEN
        more BETWEEN 0 AND cloud.most_in_guilds('exp of a mission') AND cloud.noted('has a reward', guild) = 1
      WHEN field = 'skpt' THEN (more < 0 AND leads)
        OR (more BETWEEN 0 AND cloud.most_in_guilds('points of a level') AND old->'exp' IS DISTINCT FROM new->'exp')
      WHEN field = 'memcnt' THEN new->>'memcnt' = (SELECT count(*) FROM cloud.members(guild))::text
      WHEN field = 'msinitt' THEN cloud.whole(old->>'msinitt') <= cloud.latest()
        AND more > 0 AND cloud.whole(new->>'msinitt') <= cloud.day_end(cloud.latest())
      WHEN field = 'tpinitt' THEN true END, false) THEN
      RETURN false;
    END IF;
  END LOOP;
  IF old->'exp' IS DISTINCT FROM new->'exp' THEN PERFORM cloud.note('has a reward', guild, 0); END IF;  -- each counts once
  IF old->'msinitt' IS DISTINCT FROM new->'msinitt' THEN PERFORM cloud.note('ends the day', guild, 1); END IF;
  RETURN true;
END $$;

-- Whom a master has put out stays out for as long as the game says.
CREATE OR REPLACE FUNCTION is_out(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT cloud.whole(cloud.guild_field(guild || '/KICK/' || session_user, 't'))
         > cloud.latest() - cloud.most_in_guilds('seconds out')
$$;

CREATE OR REPLACE FUNCTION may_write_member(branch text, guild text, member text, old jsonb, new jsonb) RETURNS boolean
  LANGUAGE sql STABLE AS $$
  -- Games list nobody without a name: he would take up a place, and no master could remove him.
  SELECT new->>'uid' = member AND new ? 'name' AND cloud.guild_field(guild, 'mstuid') IS NOT NULL
     AND cloud.all_fit(jsonb_build_object('uid', 'text', 'mbship', 'bit', 'rank', 'number', 'time', 'time or none',
                                          'clestage', 'wave', 'name', 'name'), old - 'since', new - 'since', branch)
     AND cloud.whole(new->>'time') <= cloud.latest() + 7 * 86400
     AND (NOT enters OR (SELECT count(*) FROM cloud.members(guild)) < cloud.places(cloud.whole(cloud.guild_field(guild, 'exp'))))
     AND CASE
       -- A master lets an applicant in, and changes nothing else about him.
       WHEN member <> session_user THEN enters AND old IS NOT NULL AND cloud.leads(guild)
         AND new - 'mbship' - 'since' = old - 'mbship' - 'since'
       WHEN old IS NOT NULL AND NOT enters THEN true
       ELSE NOT cloud.is_out(guild) AND (NOT enters OR cloud.leads(guild) OR cloud.guild_field(guild, 'jitype') = '0') END
  FROM (SELECT new->>'mbship' = '0' AND old->>'mbship' IS DISTINCT FROM '0' AS enters) AS step
$$;

-- Nobody belongs to two guilds of a branch, or applies there: one who did would take up the places of all. Who comes to
-- another one has left the first, whatever his game knows of it.
CREATE OR REPLACE FUNCTION leave_others(who text, branch text, guild text) RETURNS void LANGUAGE plpgsql AS $$
DECLARE
  other text;
  next record;
  changes jsonb;
BEGIN
  FOR other IN SELECT substring(d.path FROM '^[^/]+/[^/]+') FROM cloud.documents d
      WHERE split_part(d.path, '/', 4) = who AND d.path LIKE '%\_GUILD/%/MEMBER/%'
        AND split_part(d.path, '/', 1) = branch || '_GUILD' AND NOT starts_with(d.path, guild || '/') LOOP
    SELECT * INTO next FROM cloud.heir(other);
    PERFORM cloud.put(other || '/MEMBER/' || who, NULL);
    changes := jsonb_build_object('memcnt', (SELECT count(*) FROM cloud.members(other)));
    IF cloud.guild_field(other, 'mstuid') = who THEN
      IF next.uid IS NULL THEN
        DELETE FROM cloud.documents d WHERE d.path = other OR starts_with(d.path, other || '/') OR d.path IN (
          SELECT shared || '_GUILD_RANK/' || split_part(other, '/', 2)
          FROM unnest(cloud.branches_with_names_of(branch)) AS shared);
        CONTINUE;
      END IF;
      changes := changes || jsonb_build_object('mstuid', next.uid, 'mstname', next.name);
    END IF;
    PERFORM cloud.put(d.path, cloud.with_fields(d.json, changes)), cloud.tell(d.path)
      FROM cloud.documents d WHERE d.path = other;
  END LOOP;
END $$;

CREATE OR REPLACE FUNCTION may_remove_member(guild text, member text, old jsonb) RETURNS boolean LANGUAGE plpgsql AS $$
BEGIN
  IF member = session_user THEN
    IF old->>'mbship' = '0' THEN PERFORM cloud.note('leaves', guild, 1); END IF;
    RETURN true;
  END IF;
  -- A master who stays away for a week is replaced by whoever notices.
  RETURN cloud.leads(guild)
      OR (cloud.guild_field(guild, 'mstuid') = member AND cloud.is_member(guild)
          AND cloud.whole(old->>'time') BETWEEN 1 AND cloud.clock() / 1000 - 7 * 86400);
END $$;

-- What the server notes in the documents of guilds, whatever a game writes there: since when somebody belongs to one, and
-- who leads next. Older games choose by a number that each member writes himself.
CREATE OR REPLACE FUNCTION as_stored(path text, old jsonb, new jsonb, json text) RETURNS text LANGUAGE plpgsql AS $$
DECLARE
  guild constant text := substring(path FROM '^[A-Z]+_GUILD/[^/]+');
  next record;
BEGIN
  IF path = guild AND old->>'mstuid' <> new->>'mstuid' THEN
    IF cloud.noted('hands over', guild) IS NOT NULL THEN  -- and takes the wrong one for its master
      RETURN cloud.with_fields(json, jsonb_build_object('mstuid', old->'mstuid', 'mstname', old->'mstname',
                                                        'msticon', old->'msticon'));
    END IF;
    SELECT * INTO next FROM cloud.heir(guild);
    IF next.uid IS NULL OR cloud.belongs_to(guild, old->>'mstuid') THEN RETURN json; END IF;
    PERFORM cloud.note('hands over', guild, 1);
    RETURN cloud.with_fields(json, jsonb_build_object('mstuid', next.uid, 'mstname', next.name));
  ELSIF path LIKE guild || '/MEMBER/%' THEN
    RETURN cloud.with_fields(json, jsonb_build_object('since', CASE
      WHEN old->>'mbship' = '0' THEN old->'since'
      WHEN new->>'mbship' = '0' THEN to_jsonb(cloud.clock()) END));
  END IF;
  RETURN json;
END $$;
-- With other values for some fields, or without those for which there is none.
CREATE OR REPLACE FUNCTION with_fields(json text, fields jsonb) RETURNS text LANGUAGE sql IMMUTABLE AS $$
  SELECT '{' || coalesce(string_agg(to_json(key)::text || ':' || value, ',' ORDER BY place), '') || '}'
  FROM (SELECT key, value::text, place FROM json_each(json::json) WITH ORDINALITY AS kept (key, value, place)
        WHERE NOT fields ? key
        UNION ALL SELECT key, value::text, 1000000 FROM jsonb_each(fields) WHERE value <> 'null') AS whole
$$;

-- The last one takes the guild with him.
CREATE OR REPLACE FUNCTION may_end_guild(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT cloud.is_member(guild) AND NOT EXISTS (SELECT FROM cloud.members(guild) AS m WHERE m.uid <> session_user)
$$;

-- --- what stands below a guild ---

-- What members have done for a mission only grows, and each notes for himself that he has its reward. When the day is
-- over all begin anew. The first mission counts the others.
CREATE OR REPLACE FUNCTION may_do_mission(guild text, mission text, old jsonb, new jsonb) RETURNS boolean
  LANGUAGE plpgsql AS $$
DECLARE
  took constant jsonb := coalesce(nullif(old->'member', 'null'), '[]');
  takes constant jsonb := coalesce(nullif(new->'member', 'null'), '[]');
BEGIN
  IF mission !~ '^[1-9][0-9]?$' OR mission::int > cloud.most_in_guilds('missions')
      OR NOT cloud.all_fit('{"mspar": "count"}', old - 'member', new - 'member', '') THEN
    RETURN false;
  END IF;
  IF new = '{"mspar": 0, "member": []}' AND cloud.noted('ends the day', guild) IS NOT NULL THEN RETURN true; END IF;
  IF mission <> '1' AND cloud.whole(new->>'mspar') < cloud.whole(old->>'mspar') THEN RETURN false; END IF;
  IF took = takes THEN RETURN true; END IF;
  IF took ? session_user::text OR takes <> took || to_jsonb(session_user::text) THEN RETURN false; END IF;
  PERFORM cloud.note('has a reward', guild, 1);
  RETURN true;
END $$;

-- One more piece of news, in his own name, on a day that has come.
CREATE OR REPLACE FUNCTION may_tell_news(branch text, day text, old jsonb, new jsonb) RETURNS boolean
  LANGUAGE sql STABLE AS $$
  SELECT day ~ '^[0-9]{8}$' AND new @> coalesce(old, '{}')
     AND day <= to_char(to_timestamp(cloud.latest() + 86400 + 32400) AT TIME ZONE 'UTC', 'YYYYMMDD')
     AND coalesce((SELECT count(*) <= 1 AND bool_and(
         key ~ '^[0-9]{1,11}$' AND jsonb_typeof(value) = 'string' AND length(value #>> '{}') <= 200
         AND (value #>> '{}' ~ '^7_[A-Za-z0-9_?]*_$' OR (value #>> '{}' ~ '^[1-7]_.*_'
              AND cloud.is_own_name(branch, regexp_replace(value #>> '{}', '^.*_', '')))))
       FROM jsonb_each(new) WHERE NOT coalesce(old, '{}') ? key), true)
$$;

-- Whether everybody has what was in the box that is full. A game writes the letters first; rivals have no account.
CREATE OR REPLACE FUNCTION has_paid(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT NOT EXISTS (SELECT FROM cloud.members(guild) AS m
    JOIN cloud.documents d ON d.path = replace(split_part(guild, '/', 1), '_GUILD', '_USER') || '/' || m.uid
    WHERE m.uid <> session_user AND cloud.noted('pays ' || m.uid, guild) IS NULL)
$$;

-- A point more, the next box when one is full, or what its master chooses.
CREATE OR REPLACE FUNCTION may_fill_box(guild text, old jsonb, new jsonb) RETURNS boolean
  LANGUAGE sql STABLE AS $$
  SELECT cloud.all_fit('{"idx": "text", "gid": "text", "rewardValue": "text", "require": "text", "supportPoint": "count",
                         "uid": "text"}', old - next, new - next, '') AND new->>next ~ '^[0-9]{1,4}$'
     AND CASE
       -- The first one, and one in the place of a box that the sheet has no longer.
       WHEN present.points IS NULL THEN
         new->>'idx' = '1' AND new->>next = '1' AND cloud.whole(new->>'supportPoint') = cloud.whole(old->>'supportPoint')
       WHEN had >= present.points THEN cloud.has_paid(guild) AND has = had - present.points AND new->>next = old->>next
         AND new->>'idx' = coalesce((SELECT b.idx FROM cloud.boxes() AS b WHERE b.idx = old->>next), '1')
       ELSE new - 'supportPoint' - next = old - 'supportPoint' - next AND (new->>next = old->>next OR cloud.leads(guild))
         AND (has BETWEEN had AND had + 1 OR (cloud.leads(guild) AND has < present.points)) END
  FROM (SELECT 'nextSupplyBoxIdx' AS next, cloud.whole(old->>'supportPoint') AS had, cloud.whole(new->>'supportPoint') AS has)
       AS step LEFT JOIN cloud.boxes() AS present ON present.idx = old->>'idx'
$$;

CREATE OR REPLACE FUNCTION may_log_box(branch text, line text, old jsonb, new jsonb) RETURNS boolean
  LANGUAGE sql STABLE AS $$
  SELECT old IS NULL AND line ~ '^[0-9]{1,11}_[A-Za-z0-9]{1,3}x*$' AND new->>'time' = split_part(line, '_', 1)
     AND cloud.whole(new->>'time') <= cloud.latest() + 86400
     AND cloud.all_fit(jsonb_build_object('localKey', 'text', 'time', 'time', 'sender', CASE new->>'localKey'
           WHEN 'Trive_Assist_001' THEN 'name' WHEN 'Trive_Assist_002' THEN 'name' WHEN 'Trive_History_006' THEN 'text' END),
         old, new, branch)
$$;

-- A line of the box and a day of news begin with it.
CREATE OR REPLACE FUNCTION moment_of(path text) RETURNS numeric LANGUAGE sql IMMUTABLE AS $$
  SELECT cloud.whole(substring(path FROM '/([0-9]+)[^/]*$'))
$$;

-- Members clear away what is old: lines of the box that many newer ones have followed, and the news of some days ago, of
-- fewer days when much has happened.
CREATE OR REPLACE FUNCTION is_outdated(guild text, path text) RETURNS boolean LANGUAGE plpgsql AS $$
DECLARE
  collection constant text := regexp_replace(path, '/[^/]*$', '');
  -- Games take away what is the oldest by its time, of however many digits that is.
  newer constant int := (SELECT count(*) FROM cloud.documents d WHERE d.parent = collection
    AND (cloud.moment_of(d.path), d.path) > (cloud.moment_of(is_outdated.path), is_outdated.path));
BEGIN
  IF NOT cloud.is_member(guild) THEN RETURN false; END IF;
  IF collection = guild || '/SupplyBox/BOX/GUILD_BOX_LOG' THEN RETURN newer >= 20; END IF;
  IF collection <> guild || '/ACTIVESTORY' THEN RETURN false; END IF;
  IF cloud.noted('clears news', guild) IS NULL THEN  -- what is gone already still counts
    PERFORM cloud.note('clears news', guild, (SELECT 5 - least(greatest(ceil((count(*) - 80) / 40.0), 0), 4)::int
      FROM cloud.documents d, jsonb_object_keys(d.json::jsonb) WHERE d.parent = collection));
  END IF;
  RETURN newer >= (SELECT d.number FROM cloud.deeds d WHERE d.player = session_user AND d.what = 'clears news');
END $$;

-- --- what guilds of both live branches share --- a document there belongs to a guild of one of these

CREATE OR REPLACE FUNCTION branches_under(shared text) RETURNS text[] LANGUAGE sql IMMUTABLE AS $$
  SELECT CASE shared WHEN (cloud.live_branches())[1] THEN cloud.live_branches() ELSE ARRAY[shared] END
$$;
-- The branch in which the caller belongs to the guild of this id.
CREATE OR REPLACE FUNCTION branch_of(shared text, guild text) RETURNS text LANGUAGE sql STABLE AS $$
  SELECT branch FROM unnest(cloud.branches_under(shared)) AS branch WHERE cloud.is_member(branch || '_GUILD/' || guild) LIMIT 1
$$;

-- What the ranking tells of a guild is what the guild's own documents say.
CREATE OR REPLACE FUNCTION may_rank(branch text, guild text, new jsonb) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT new->>'brunch' = branch
     AND new->>'tp' = (SELECT coalesce(sum(cloud.whole(m.entry->>'clestage')), 0) FROM cloud.members(guild) AS m)::text
     AND NOT EXISTS (SELECT FROM jsonb_each_text(new) AS said WHERE said.key NOT IN ('brunch', 'tp')
                       AND (said.key NOT IN ('name', 'exp', 'flbg', 'flicon', 'flcolor', 'mstname')
                            OR said.value IS NULL OR said.value <> cloud.guild_field(guild, said.key)))
$$;

-- The master chooses an area, which begins a new list; the members note what they have won, each for himself.
CREATE OR REPLACE FUNCTION may_raid(branch text, guild text, document text, old jsonb, new jsonb) RETURNS boolean
  LANGUAGE sql STABLE AS $$
  SELECT CASE document
    WHEN 'GUILD_AREA' THEN cloud.leads(guild) AND (new IS NULL OR (new->>'brunch' = branch
      AND new->>'area' IN ('1', '2', '3', '4') AND cloud.all_fit('{"time": "time", "order": "number", "area": "number",
                                                                  "brunch": "text"}', old, new, branch)))
    WHEN 'GUILD_MEMBER' THEN new - 'list' = '{}' AND jsonb_typeof(new->'list') = 'array'
      AND (new->'list' = before OR (new->'list' = '[]' AND cloud.leads(guild))
           OR (new->'list' = before || jsonb_build_array(line) AND line->>'uid' = session_user
               AND line ?& ARRAY['uid', 'na', 'ic', 'sc', 'st', 'ti']
               -- Two a day while a season lasts; the next one begins a new list.
               AND (SELECT count(*) FROM jsonb_array_elements(before) AS other WHERE other->>'uid' = session_user)
                   < 10 * cloud.most_in_guilds('raids in a day')
               AND cloud.whole(line->>'sc') <= cloud.most_in_guilds('score of a raid')
               AND cloud.all_fit('{"uid": "text", "na": "name", "ic": "number", "sc": "count", "st": "count", "ti": "time"}',
                                 NULL, line, branch))) END
  FROM (SELECT coalesce(old->'list', '[]') AS before, new->'list'->-1 AS line) AS lists
$$;

-- --- letters ---

-- Members write to each other when they have filled their guild's box: what was in it.
CREATE OR REPLACE FUNCTION may_send_letter(branch text, receiver text, name text, letter jsonb) RETURNS boolean
  LANGUAGE plpgsql AS $$
DECLARE
  account constant text := (SELECT d.json FROM cloud.documents d WHERE d.path = branch || '_USER/' || session_user);
  guild constant text := branch || '_GUILD/' || cloud.field(account, 'Guild.uid');
  box constant jsonb := (SELECT d.json FROM cloud.documents d WHERE d.path = guild || '/SupplyBox/BOX');
BEGIN
  -- Its name begins as no letter of the operators does, or it would stand in for one. A longer one could not be taken: what
  -- has been stands in a collection with a longer name.
  IF name !~ '^[0-9]{1,11}_[A-Za-z0-9]{5}_GuildSupport$' OR NOT cloud.is_member(guild) OR NOT cloud.belongs_to(guild, receiver)
      OR NOT cloud.fits(letter->'date', 'time', branch)
      OR letter - 'date' IS DISTINCT FROM (SELECT jsonb_build_object(
           'title', 'TribeBoxMailTitle', 'body', 'TribeBoxMailBody', 'state', false, 'items', jsonb_build_array(full_one.item))
           FROM cloud.boxes() AS full_one
           WHERE full_one.idx = box->>'idx' AND cloud.whole(box->>'supportPoint') >= full_one.points) THEN
    RETURN false;
  END IF;
  PERFORM cloud.note('pays ' || receiver, guild, 1);
  RETURN cloud.may_post(receiver, cloud.most('letters to somebody in a day'));
END $$;

-- Whom the operators have banned his game tells so, and ends. One that goes on stores nothing more.
CREATE OR REPLACE FUNCTION is_banned(account text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT coalesce((SELECT CASE WHEN until ~ '^[0-9]+$' THEN until::numeric > extract(epoch FROM now()) END
    FROM (SELECT cloud.field(d.json, 'UserVan') AS until FROM cloud.documents d
          WHERE d.path = account || '/ConnectTime/UserVan') AS ban), false)
$$;

-- --- all documents ---

-- `old` is null for a new document, `new` for one that is to go.
CREATE OR REPLACE FUNCTION may_change(path text, old jsonb, new jsonb) RETURNS boolean LANGUAGE plpgsql AS $$
DECLARE
  parts constant text[] := string_to_array(path, '/');
  kind constant text := substring(parts[1] FROM '^[A-Z]+(_.+)$');
  guild text := parts[1] || '/' || parts[2];
  below constant text := array_to_string(parts[3:], '/');
  branch text := substring(parts[1] FROM '^([A-Z]+)_');
BEGIN
  CASE kind
  WHEN '_USER' THEN
    IF parts[2] = session_user THEN
      IF below = '' THEN RETURN NOT cloud.is_banned(path) AND cloud.may_be_called(branch, old, new); END IF;
      -- Bans and edits are the operators'.
      RETURN parts[3] IS DISTINCT FROM 'ConnectTime' OR parts[4] NOT IN ('UserVan', 'ChangeManageMent');
    END IF;
    RETURN parts[3] = 'mailBox' AND cardinality(parts) = 4 AND old IS NULL AND new IS NOT NULL
       AND octet_length(new::text) <= cloud.most('letter') AND EXISTS (SELECT FROM cloud.documents d WHERE d.path = guild)
       AND cloud.may_send_letter(branch, parts[2], parts[4], new);
  WHEN '_BACKUP' THEN
    RETURN parts[2] = session_user;
  WHEN '_BATTLE_PAUSE_LOG' THEN
    RETURN below = '' AND old IS NULL AND parts[2] LIKE '%\_' || session_user;
  WHEN '_GUILD' THEN
    IF parts[3] = 'MEMBER' AND cardinality(parts) = 4 THEN
      IF new IS NULL THEN RETURN cloud.may_remove_member(guild, parts[4], old); END IF;
      IF NOT coalesce(cloud.may_write_member(branch, guild, parts[4], old, new), false) THEN RETURN false; END IF;
      IF old IS NULL THEN PERFORM cloud.leave_others(session_user, branch, guild); END IF;
      RETURN true;
    END IF;
    IF new IS NULL THEN RETURN cloud.may_end_guild(guild) OR (below <> '' AND cloud.is_outdated(guild, path)); END IF;
    IF below = '' THEN RETURN cloud.may_change_guild(branch, guild, old, new); END IF;
    RETURN CASE
      WHEN below LIKE 'KICK/%' AND cardinality(parts) = 4 THEN
        cloud.leads(guild) AND cloud.all_fit('{"t": "time"}', old, new, branch)
      WHEN below = 'PASSIVE/EnableSkill' THEN cloud.leads(guild) AND NOT EXISTS (
        SELECT FROM jsonb_each(new) WHERE key !~ '^[0-9]{1,4}$' OR value::text !~ '^[0-9]{1,3}$')
      WHEN NOT cloud.is_member(guild) THEN false
      WHEN below LIKE 'MISSION/%' THEN cloud.may_do_mission(guild, substring(below FROM 9), old, new)
      -- A level that he has just brought the guild is told in any case: the account is stored together with it.
      WHEN below LIKE 'ACTIVESTORY/%' THEN cloud.may_tell_news(branch, substring(below FROM 13), old, new)
        AND (cloud.noted('has a reward', guild) IS NOT NULL OR cloud.may_post(guild, cloud.most('news in a day')))
      WHEN below = 'SupplyBox/BOX' THEN cloud.may_fill_box(guild, old, new)
      WHEN below LIKE 'SupplyBox/BOX/GUILD\_BOX\_LOG/%' AND cardinality(parts) = 6 THEN
        cloud.may_log_box(branch, parts[6], old, new)
        AND cloud.may_post(guild || '/SupplyBox', cloud.most('letters to somebody in a day')) END;
  WHEN '_GUILD_RANK', '_GUILD_RAID' THEN
    branch := cloud.branch_of(branch, parts[cardinality(parts)]);
    guild := branch || '_GUILD/' || parts[cardinality(parts)];
    IF kind = '_GUILD_RAID' THEN
      RETURN parts[2] = 'INFO' AND cardinality(parts) = 4 AND cloud.may_raid(branch, guild, parts[3], old, new);
    END IF;
    RETURN cardinality(parts) = 2 AND CASE WHEN new IS NULL THEN cloud.may_end_guild(guild)
                                           ELSE cloud.may_rank(branch, guild, new) END;
  ELSE
    RETURN false;
  END CASE;
END $$;

CREATE OR REPLACE FUNCTION may_write(path text, old jsonb, new jsonb) RETURNS boolean LANGUAGE sql AS $$
  SELECT coalesce(cloud.may_change(path, old, new), false)
$$;
CREATE OR REPLACE FUNCTION may_remove(path text, old jsonb) RETURNS boolean LANGUAGE sql AS $$
  SELECT coalesce(cloud.may_change(path, old, NULL), false)
$$;

-- --- live values ---

CREATE OR REPLACE FUNCTION may_set_live(path text, old jsonb, new jsonb) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT coalesce(octet_length(new::text) < 2000 AND CASE
    -- News of what he has found.
    WHEN path ~ '^[A-Z]+/NoticeGet(Arms|Skill)$' THEN
      cloud.all_fit('{"nick": "name", "arm_idx": "number", "skill_id": "number"}', NULL, new, branch)
    -- The one whom the news is about turns his wheel.
    WHEN path ~ '^[A-Z]+/RaidNotifi$' THEN
      old->'UserInfo'->>'UID' = session_user AND new - 'UserInfo' = old - 'UserInfo'
        AND cloud.all_fit('{"nick": "name", "iconNum": "number", "LoginTime": "time"}',
                          (old->'UserInfo') - wheel, (new->'UserInfo') - wheel, branch)
        AND coalesce(new->'UserInfo'->>'isRewardSetComplete', 'false') IN ('true', 'false')
        AND coalesce(new->'UserInfo'->>'RewardSelectList', '[]') ~ '^\[([0-9]{1,9}(, )?)*\]$'
    ELSE false END, false)
  FROM (SELECT split_part(path, '/', 1) AS branch, ARRAY['isRewardSetComplete', 'RewardSelectList'] AS wheel) AS about
$$;

-- What games have written for others in an older cloud, which took it in any spelling. What the server writes for them it
-- has always spelt itself, but for the rows of the stage ranking.
UPDATE cloud.documents SET json = cloud.in_plain(json::json)
  WHERE path ~ '^[A-Z]+_(GUILD|GUILD_RANK|GUILD_RAID|RANKING)/' AND NOT cloud.is_plain(json);
UPDATE cloud.live SET json = cloud.in_plain(json::json)
  WHERE path ~ '^[A-Z]+/(NoticeGet(Arms|Skill)|RaidNotifi)$' AND NOT cloud.is_plain(json);

REVOKE ALL ON ALL FUNCTIONS IN SCHEMA cloud FROM PUBLIC;
REVOKE ALL ON ALL TABLES IN SCHEMA cloud FROM PUBLIC, players, door;
COMMIT;
