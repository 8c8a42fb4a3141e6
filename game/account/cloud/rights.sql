-- Who may do what in a shared cloud: what a player's game does, and nothing else. engine/cloud/shared/cloud.sql asks
-- before each call of a player; operators are not asked. Whatever is not named here can be read, and only operators write
-- it. The caller is session_user.
SET client_min_messages = warning;
BEGIN;
SET LOCAL search_path = cloud;

-- Those of LiveBranches.h; a test holds them together. What their guilds share stands under the first one.
CREATE OR REPLACE FUNCTION live_branches() RETURNS text[] LANGUAGE sql IMMUTABLE AS $$ SELECT ARRAY['LIVE', 'LIVEESA'] $$;

-- To find out whether a name is taken.
DO $$ BEGIN
  EXECUTE 'CREATE INDEX IF NOT EXISTS documents_by_nick ON documents (parent, cloud.field(json, ''accountLV.nick'')) WHERE parent IN ('
          || (SELECT string_agg(quote_literal(branch || '_USER'), ', ') FROM unnest(cloud.live_branches()) AS branch) || ')';
END $$;

-- Who has left a guild may still tell it so, until the end of the same transaction.
CREATE TABLE IF NOT EXISTS leaving (player text PRIMARY KEY, guild text NOT NULL, together xid8 NOT NULL);

-- Of an account others see the heroes; its letters, logs and sessions are the player's own.
CREATE OR REPLACE FUNCTION may_read(path text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT CASE
    WHEN parts[1] LIKE '%\_USER' THEN cardinality(parts) <= 2 OR parts[2] = session_user
    WHEN parts[1] LIKE '%\_BACKUP' THEN parts[2] IS NOT DISTINCT FROM session_user
    WHEN parts[1] LIKE '%\_LOG' THEN false
    ELSE true END
  FROM (SELECT string_to_array(path, '/') AS parts) AS cut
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

-- How many letters somebody has written to somebody else on a day.
CREATE TABLE IF NOT EXISTS posted (sender text, receiver text, day date NOT NULL, count int NOT NULL,
                                   PRIMARY KEY (sender, receiver));

-- --- guilds --- `guild` is the path of one; a membership of 0 is that of a member, 1 that of an applicant

CREATE OR REPLACE FUNCTION is_member(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT EXISTS (SELECT FROM cloud.documents d
                 WHERE d.path = guild || '/MEMBER/' || session_user AND cloud.field(d.json, 'mbship') = '0')
      OR EXISTS (SELECT FROM cloud.leaving l
                 WHERE l.player = session_user AND l.guild = is_member.guild AND l.together = pg_current_xact_id_if_assigned())
$$;

CREATE OR REPLACE FUNCTION guild_field(guild text, name text) RETURNS text LANGUAGE sql STABLE AS $$
  SELECT cloud.field(d.json, name) FROM cloud.documents d WHERE d.path = guild
$$;

-- Another live branch has a guild of the same id. They share what they raid and where they stand: whoever had a second
-- one would speak for the first.
CREATE OR REPLACE FUNCTION has_twin(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT branch = ANY (cloud.live_branches()) AND EXISTS (
    SELECT FROM unnest(array_remove(cloud.live_branches(), branch)) AS other
    JOIN cloud.documents d ON d.path = other || '_GUILD/' || split_part(guild, '/', 2))
  FROM (SELECT regexp_replace(split_part(guild, '/', 1), '_GUILD$', '') AS branch) AS own
$$;

-- A member adds to what the guild has; what it is only its master decides. Another one leads when he has gone.
CREATE OR REPLACE FUNCTION may_change_guild(guild text, old jsonb, new jsonb) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT CASE
    WHEN old IS NULL THEN new->>'mstuid' = session_user AND NOT cloud.has_twin(guild)
    WHEN old->>'mstuid' = session_user THEN true
    WHEN NOT cloud.is_member(guild) THEN false
    WHEN old->>'mstuid' IS NOT DISTINCT FROM new->>'mstuid' THEN old - free = new - free
    ELSE old - free - leader = new - free - leader
        AND cloud.guild_field(guild || '/MEMBER/' || (old->>'mstuid'), 'mbship') IS NULL
        AND cloud.guild_field(guild || '/MEMBER/' || (new->>'mstuid'), 'mbship') = '0' END
  FROM (SELECT ARRAY(SELECT jsonb_object_keys(old || new) EXCEPT
                     SELECT unnest(ARRAY['name', 'notice', 'jistage', 'jitype', 'flbg', 'flicon', 'flcolor', 'create',
                                         'mstuid', 'mstname', 'msticon'])) AS free,
               ARRAY['mstuid', 'mstname', 'msticon'] AS leader) AS fields
$$;

CREATE OR REPLACE FUNCTION may_write_member(guild text, member text, old jsonb, new jsonb) RETURNS boolean
  LANGUAGE sql STABLE AS $$
  SELECT new->>'uid' = member AND CASE
    WHEN member <> session_user THEN old IS NOT NULL AND cloud.guild_field(guild, 'mstuid') = session_user
    WHEN new->>'mbship' = '0' AND old->>'mbship' IS DISTINCT FROM '0' THEN
      cloud.guild_field(guild, 'mstuid') = session_user OR cloud.guild_field(guild, 'jitype') = '0'
    ELSE true END
$$;

CREATE OR REPLACE FUNCTION may_remove_member(guild text, member text, old jsonb) RETURNS boolean LANGUAGE plpgsql AS $$
BEGIN
  IF member = session_user THEN
    IF old->>'mbship' = '0' THEN
      INSERT INTO cloud.leaving VALUES (session_user, guild, pg_current_xact_id())
        ON CONFLICT ON CONSTRAINT leaving_pkey DO UPDATE SET guild = excluded.guild, together = excluded.together;
    END IF;
    RETURN true;
  END IF;
  -- A master who stays away for a week is replaced by whoever notices.
  RETURN cloud.guild_field(guild, 'mstuid') = session_user
      OR (cloud.guild_field(guild, 'mstuid') = member AND cloud.is_member(guild)
          AND (old->>'time')::numeric BETWEEN 1 AND extract(epoch FROM now()) - 7 * 86400);
END $$;

-- The last one takes the guild with him.
CREATE OR REPLACE FUNCTION may_end_guild(guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT cloud.is_member(guild) AND NOT EXISTS (
    SELECT FROM cloud.documents d WHERE d.parent = guild || '/MEMBER' AND cloud.field(d.json, 'mbship') = '0'
      AND d.path <> guild || '/MEMBER/' || session_user)
$$;

-- Members clear away what is old: news and lines of the box that newer ones have followed.
CREATE OR REPLACE FUNCTION is_outdated(path text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT cloud.is_member(split_part(is_outdated.path, '/', 1) || '/' || split_part(is_outdated.path, '/', 2))
     AND is_outdated.path ~ '^[^/]+/[^/]+/(ACTIVESTORY|SupplyBox/BOX/GUILD_BOX_LOG)/[^/]+$'
     AND EXISTS (SELECT FROM cloud.documents d WHERE d.parent = regexp_replace(is_outdated.path, '/[^/]*$', '')
                 AND d.path > is_outdated.path)
$$;

-- A document of a ranking or a raid belongs to a guild of one of these branches.
CREATE OR REPLACE FUNCTION branches_under(shared text) RETURNS text[] LANGUAGE sql IMMUTABLE AS $$
  SELECT CASE shared WHEN (cloud.live_branches())[1] THEN cloud.live_branches() ELSE ARRAY[shared] END
$$;
CREATE OR REPLACE FUNCTION is_member_of_either(shared text, guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT bool_or(cloud.is_member(branch || '_GUILD/' || guild)) FROM unnest(cloud.branches_under(shared)) AS branch
$$;
CREATE OR REPLACE FUNCTION leads_either(shared text, guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT bool_or(cloud.guild_field(branch || '_GUILD/' || guild, 'mstuid') IS NOT DISTINCT FROM session_user)
  FROM unnest(cloud.branches_under(shared)) AS branch
$$;
CREATE OR REPLACE FUNCTION may_end_either(shared text, guild text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT bool_or(cloud.may_end_guild(branch || '_GUILD/' || guild)) FROM unnest(cloud.branches_under(shared)) AS branch
$$;

-- Members write to each other when their guild has something for them all. Nobody has so much to say that a box
-- overflows.
CREATE OR REPLACE FUNCTION may_send_letter(account text, receiver text) RETURNS boolean LANGUAGE plpgsql AS $$
DECLARE
  users constant text := split_part(account, '/', 1);
  guild constant text := regexp_replace(users, '_USER$', '_GUILD/') || cloud.guild_field(users || '/' || session_user, 'Guild.uid');
  so_far int;
BEGIN
  IF cloud.is_member(guild) AND cloud.guild_field(guild || '/MEMBER/' || receiver, 'mbship') = '0' THEN
    INSERT INTO cloud.posted AS p VALUES (session_user, receiver, current_date, 1)
      ON CONFLICT ON CONSTRAINT posted_pkey DO UPDATE SET day = excluded.day,
        count = CASE p.day WHEN excluded.day THEN p.count ELSE 0 END + 1 RETURNING count INTO so_far;
  END IF;
  RETURN so_far <= cloud.most('letters to somebody in a day');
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
  parts text[] := string_to_array(path, '/');
  kind text := substring(parts[1] FROM '^[A-Z]+(_.+)$');
  branch text := substring(parts[1] FROM '^([A-Z]+)_');
  guild text := parts[1] || '/' || parts[2];
BEGIN
  CASE kind
  WHEN '_USER' THEN
    IF parts[2] = session_user THEN
      IF cardinality(parts) = 2 THEN RETURN NOT cloud.is_banned(path); END IF;
      -- Bans and edits are the operators'.
      RETURN parts[3] IS DISTINCT FROM 'ConnectTime' OR parts[4] NOT IN ('UserVan', 'ChangeManageMent');
    END IF;
    -- A letter to somebody else. Its name begins as no letter of the operators does, or it would stand in for one.
    RETURN parts[3] = 'mailBox' AND cardinality(parts) = 4 AND old IS NULL AND new IS NOT NULL
       AND parts[4] ~ '^[0-9]+_[A-Za-z0-9]{5}_' AND octet_length(new::text) <= cloud.most('letter')
       AND EXISTS (SELECT FROM cloud.documents d WHERE d.path = guild) AND cloud.may_send_letter(guild, parts[2]);
  WHEN '_BACKUP' THEN
    RETURN parts[2] = session_user;
  WHEN '_BATTLE_PAUSE_LOG' THEN
    RETURN cardinality(parts) = 2 AND old IS NULL AND parts[2] LIKE '%\_' || session_user;
  WHEN '_GUILD' THEN
    IF cardinality(parts) = 2 THEN
      RETURN CASE WHEN new IS NULL THEN cloud.may_end_guild(guild) ELSE cloud.may_change_guild(guild, old, new) END;
    END IF;
    IF parts[3] = 'MEMBER' AND cardinality(parts) = 4 THEN
      RETURN CASE WHEN new IS NULL THEN cloud.may_remove_member(guild, parts[4], old)
                  ELSE cloud.may_write_member(guild, parts[4], old, new) END;
    END IF;
    IF new IS NULL THEN RETURN cloud.is_outdated(path) OR cloud.may_end_guild(guild); END IF;
    RETURN CASE WHEN parts[3] IN ('KICK', 'PASSIVE') THEN cloud.guild_field(guild, 'mstuid') = session_user
                ELSE cloud.is_member(guild) END;
  WHEN '_GUILD_RANK' THEN
    RETURN cloud.is_member_of_either(branch, parts[2])
       AND (new IS NOT NULL OR cloud.may_end_either(branch, parts[2]));
  WHEN '_GUILD_RAID' THEN
    -- The master chooses an area, and gives it up; the members note what they have won.
    RETURN parts[2] = 'INFO' AND cardinality(parts) = 4 AND CASE parts[3]
      WHEN 'GUILD_AREA' THEN cloud.leads_either(branch, parts[4])
      WHEN 'GUILD_MEMBER' THEN new IS NOT NULL AND cloud.is_member_of_either(branch, parts[4]) END;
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
    -- News of what he has found, under a name that is not another one's.
    WHEN path ~ '^[A-Z]+/NoticeGet(Arms|Skill)$' THEN NOT EXISTS (
      SELECT FROM cloud.documents d WHERE d.parent = split_part(may_set_live.path, '/', 1) || '_USER'
        AND cloud.field(d.json, 'accountLV.nick') = new->>'nick' AND d.path NOT LIKE '%/' || session_user)
    -- The one whom the news is about turns his wheel.
    WHEN path ~ '^[A-Z]+/RaidNotifi$' THEN
      old->'UserInfo'->>'UID' = session_user AND new->'UserInfo'->>'UID' = session_user
        AND new - 'UserInfo' = old - 'UserInfo'
    ELSE false END, false)
$$;

REVOKE ALL ON ALL FUNCTIONS IN SCHEMA cloud FROM PUBLIC;
REVOKE ALL ON ALL TABLES IN SCHEMA cloud FROM PUBLIC, players, door;
COMMIT;
