-- Ann, Bob and Cid play; a stranger has only the invitation. Each tries something with any program that speaks to the
-- server, one after the other. 'yes': it is done; 'no': it is refused, and nothing has changed. Anything else: what the
-- answer is. tools/serve/temporary runs this: psql "$CLOUD_SERVER" -f tools/serve/rights_test.sql
\set ON_ERROR_STOP on
SET client_min_messages = warning;
CREATE ROLE ann IN ROLE players;
CREATE ROLE bob IN ROLE players;
CREATE ROLE cid IN ROLE players;
CREATE ROLE eve IN ROLE players;
INSERT INTO cloud.player (id) VALUES ('ann'), ('bob'), ('cid'), ('eve');
SELECT cloud.set_live('LIVE/NoticeMessage', '{}'), cloud.set_live('LIVE/RaidNotifi', '{"a":1,"UserInfo":{"UID":"ann"}}'),
       cloud.write('LIVE_USER/ann/ConnectTime/UserVan', '{"UserVan":9}'),
       cloud.write('LIVE_USER/eve/ConnectTime/UserVan', '{"UserVan":"99999999999"}'),
       cloud.write('LIVE_RANKING/bob', '{"NowMax":5}') \g /dev/null

CREATE TEMP TABLE attempt (number serial, who text, tries text, expected text);
INSERT INTO attempt (who, tries, expected) VALUES
-- accounts
('ann', $$cloud.write('LIVE_USER/ann', '{"accountLV":{"nick":"Ann"},"gold":1}')$$, 'yes'),
('bob', $$cloud.write('LIVE_USER/bob', '{"accountLV":{"nick":"Bob"}}')$$, 'yes'),
('cid', $$cloud.write('LIVE_USER/cid', '{}')$$, 'yes'),
('bob', $$cloud.write('LIVE_USER/ann', '{"gold":0}')$$, 'no'),
('bob', $$cloud.remove('LIVE_USER/ann')$$, 'no'),
('bob', $$cloud.get('LIVE_USER/ann')$$, '{"accountLV":{"nick":"Ann"},"gold":1}'),
('bob', $$(SELECT count(*) FROM cloud.list('LIVE_USER', 'accountLV.nick', 'Ann'))$$, '1'),
('bob', $$cloud.write('LIVE_USER/dan', '{}')$$, 'no'),
('bob', $$cloud.write('LIVE_BACKUP/ann/BACKUP/Monday', '{}')$$, 'no'),
('bob', $$cloud.get('LIVE_USER/ann/ConnectTime/LastConnectTime')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/ConnectTime/LastConnectTime', '{}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob', '[]')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob//x', '{}')$$, 'no'),
-- a ban
('ann', $$cloud.remove('LIVE_USER/ann/ConnectTime/UserVan')$$, 'no'),
('ann', $$cloud.write('LIVE_USER/ann/ConnectTime/UserVan', '{"UserVan":0}')$$, 'no'),
('eve', $$cloud.write('LIVE_USER/eve', '{"gold":1}')$$, 'no'),
('eve', $$cloud.write('LIVE_USER/eve/ConnectTime/LastConnectTime', '{}')$$, 'yes'),
-- rankings, notices
('bob', $$cloud.get('LIVE_RANKING/bob')$$, '{"NowMax":5}'),
('bob', $$cloud.write('LIVE_RANKING/bob', '{"NowMax":99}')$$, 'no'),
('bob', $$cloud.set_live('LIVE/NoticeMessage', '{"a":1}')$$, 'no'),
('bob', $$cloud.set_live('USER_CONNECT/Android', '{}')$$, 'no'),
('bob', $$cloud.set_live('CHAT/channel-LIVE', '[]')$$, 'no'),
('bob', $$cloud.set_live('LIVE/NoticeGetArms', '{"nick":"Ann","arm_idx":1}')$$, 'no'),
('bob', $$cloud.set_live('LIVE/NoticeGetArms', '{"nick":"Bob","arm_idx":1}')$$, 'yes'),
('bob', $$cloud.set_live('LIVE/RaidNotifi', '{"a":1,"UserInfo":{"UID":"bob"}}')$$, 'no'),
('ann', $$cloud.set_live('LIVE/RaidNotifi', '{"a":2,"UserInfo":{"UID":"ann"}}')$$, 'no'),
('ann', $$cloud.set_live('LIVE/RaidNotifi', '{"a":1,"UserInfo":{"UID":"ann","b":2}}')$$, 'yes'),
-- a guild: Ann founds it, Bob applies, Cid is nobody there
('ann', $$cloud.write('LIVE_GUILD/g', '{"mstuid":"bob"}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g', '{"mstuid":"ann","mstname":"Ann","name":"Moss","jitype":1,"exp":0}')$$, 'yes'),
('ann', $$cloud.write('LIVE_GUILD/g/MEMBER/ann', '{"uid":"ann","mbship":0,"time":1}')$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', '{"uid":"bob","mbship":0}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', '{"uid":"bob","mbship":1}')$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD/g/ACTIVESTORY/1', '{}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g/MEMBER/cid', '{"uid":"cid","mbship":0}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', '{"uid":"bob","mbship":0,"time":1}')$$, 'yes'),
('ann', $$cloud.write('LIVE_USER/ann', '{"accountLV":{"nick":"Ann"},"Guild":{"uid":"g"}}')$$, 'yes'),
('bob', $$cloud.write('LIVE_USER/bob', '{"accountLV":{"nick":"Bob"},"Guild":{"uid":"g"}}')$$, 'yes'),
-- letters: only members of one guild write to each other, and not without end
('cid', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_x', '{"title":"Hi"}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_x', '{"title":"Hi"}')$$, 'yes'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_x', '{"title":"Ho"}')$$, 'no'),
('bob', $$cloud.get('LIVE_USER/ann/mailBox/17_abcde_x')$$, 'no'),
('bob', $$(SELECT count(*) FROM cloud.list('LIVE_USER/ann/mailBox', '', ''))$$, 'no'),
('bob', $$cloud.watch('LIVE_USER/ann/mailBox')$$, 'no'),
('bob', $$cloud.remove('LIVE_USER/ann/mailBox/17_abcde_x')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/Raid_1_2', '{}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/18_abcde_x', jsonb_build_object('body', repeat('x', 30000))::text)$$, 'no'),
('ann', $$cloud.remove('LIVE_USER/ann/mailBox/17_abcde_x')$$, 'yes'),
('bob', $$(SELECT count(cloud.write('LIVE_USER/ann/mailBox/' || n || '_abcde_x', '{}')) FROM generate_series(1, 30) n)$$, 'no'),
-- a second guild of the same name on the other server would speak for the first
('cid', $$cloud.write('LIVEESA_GUILD/g', '{"mstuid":"cid"}')$$, 'no'),
('cid', $$cloud.write('LIVEESA_GUILD/h', '{"mstuid":"cid"}')$$, 'yes'),
('cid', $$cloud.write('LIVEESA_GUILD/h/MEMBER/cid', '{"uid":"cid","mbship":0,"time":1}')$$, 'yes'),
('cid', $$cloud.write('LIVE_GUILD_RANK/h', '{}')$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD_RANK/h', '{}')$$, 'no'),
-- what members change
('bob', $$cloud.write('LIVE_GUILD/g', '{"mstuid":"ann","mstname":"Ann","name":"Moss","jitype":1,"exp":5}')$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD/g', '{"mstuid":"ann","mstname":"Ann","name":"Bobs","jitype":1,"exp":5}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g', '{"mstuid":"bob","mstname":"Bob","name":"Moss","jitype":1,"exp":5}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD_RANK/g', '{}')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD_RANK/g')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MISSION/1', '{}')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD/g/MISSION/1')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/ACTIVESTORY/1', '{}')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD/g/ACTIVESTORY/1')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/ACTIVESTORY/2', '{}')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD/g/ACTIVESTORY/1')$$, 'yes'),
('cid', $$cloud.write('LIVE_GUILD_RANK/g', '{}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_AREA/g', '{"area":1}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_AREA/g', '{"area":1}')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD_RAID/INFO/GUILD_AREA/g')$$, 'no'),
('ann', $$cloud.remove('LIVE_GUILD_RAID/INFO/GUILD_AREA/g')$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g', '{"list":[]}')$$, 'yes'),
('cid', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g', '{"list":[1]}')$$, 'no'),
('cid', $$cloud.write('LIVE_GUILD/g', '{"mstuid":"cid"}')$$, 'no'),
('cid', $$cloud.remove('LIVE_GUILD/g')$$, 'no'),
('cid', $$cloud.remove('LIVE_GUILD/g/MEMBER/bob')$$, 'no'),
('bob', $$cloud.remove('LIVE_GUILD/g')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/KICK/ann', '{}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/PASSIVE/EnableSkill', '{}')$$, 'no'),
-- Ann has not been there for years: Bob takes over, leaves, and takes the guild with him
('bob', $$cloud.remove('LIVE_GUILD/g/MEMBER/ann')$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD/g', '{"mstuid":"bob","mstname":"Bob","name":"Moss","jitype":1,"exp":5}')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD_RANK/g')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD/g/MISSION/1')$$, 'yes'),
('bob', $$(cloud.remove('LIVE_GUILD/g/MEMBER/bob'), cloud.remove('LIVE_GUILD/g'))$$, '("","")'),
-- around the functions
('bob', $$(SELECT count(*) FROM cloud.documents)$$, 'no'),
('bob', $$(SELECT count(*) FROM cloud.request)$$, 'no'),
('bob', $$(SELECT count(*) FROM pg_authid)$$, 'no'),
('bob', $$(SELECT password FROM cloud.door)$$, 'no'),
('bob', $$cloud.tidy()$$, 'no'),
('bob', $$cloud.tell('x')$$, 'no'),
('bob', $$cloud.charge(0, -1000000, false)$$, 'no'),
('bob', $$cloud.may_remove_member('LIVE_GUILD/g', 'bob', '{"mbship":0}')$$, 'no'),
('bob', $$cloud.sign_up()$$, 'no'),
('bob', $$cloud.take_answer(1)$$, ''),
('bob', $$lo_from_bytea(0, 'x')$$, 'no'),
('bob', $$pg_advisory_lock(1)$$, 'no'),
('bob', $$pg_read_file('/etc/passwd')$$, 'no'),
('bob', $$cloud.keep('x', repeat('x', 5000000))$$, 'no'),
('door', $$cloud.get('LIVE_USER/ann')$$, 'no'),
('door', $$(SELECT count(*) FROM cloud.list('LIVE_USER', '', ''))$$, 'no'),
('door', $$cloud.set_live('x', '{}')$$, 'no'),
('door', $$cloud.ask(0, 'CHAT/Say', '{}')$$, 'no');

DO $test$
DECLARE
  one record;
  answer text;
  before text;
  wrong int := 0;
  everything constant text := 'SELECT md5(string_agg(t, '','' ORDER BY t)) FROM (SELECT path || json AS t FROM cloud.documents '
    'UNION ALL SELECT path || json FROM cloud.live UNION ALL SELECT owner || name || json FROM cloud.kept) AS all_of_it';
BEGIN
  FOR one IN SELECT * FROM attempt ORDER BY number LOOP
    EXECUTE everything INTO before;
    EXECUTE format('SET SESSION AUTHORIZATION %I', one.who);
    BEGIN
      EXECUTE 'SELECT ' || one.tries INTO answer;
      answer := coalesce(nullif(answer, ''), CASE WHEN one.expected = 'yes' THEN 'yes' ELSE '' END);
    EXCEPTION WHEN insufficient_privilege THEN answer := 'no';
    END;
    RESET SESSION AUTHORIZATION;
    IF answer = 'no' THEN
      EXECUTE everything INTO answer;
      answer := CASE WHEN answer IS NOT DISTINCT FROM before THEN 'no' ELSE 'no, but something has changed' END;
    END IF;
    IF answer <> one.expected THEN
      wrong := wrong + 1;
      RAISE WARNING '% tries %: expected "%", not "%"', one.who, one.tries, one.expected, left(answer, 80);
    END IF;
  END LOOP;
  IF wrong > 0 THEN RAISE EXCEPTION '% of % attempts went wrong', wrong, (SELECT count(*) FROM attempt); END IF;
END $test$;

-- Who has too much saves what he has and adds nothing; while the disk has little room, accounts grow and all else waits.
UPDATE cloud.player SET held = 40000000 WHERE id = 'cid';
UPDATE cloud.player SET held = 70000000 WHERE id = 'bob';
DO $test$
DECLARE
  one record;
  state text;
BEGIN
  FOR one IN VALUES ('cid', 'LIVE_USER/cid', '{"a":1}', ''), ('cid', 'LIVE_USER/cid/LOG/1', '{}', '42501'),
      ('bob', 'LIVE_USER/bob', '{"accountLV":{"nick":"Bob"},"Guild":{"uid":"g"},"more":1}', '53100'), ('bob', 'LIVE_USER/bob', '{}', ''),
      ('full', '', '', ''), ('ann', 'LIVE_USER/ann/ERROR_LOG/1', '{}', '55000'),
      ('ann', 'LIVE_BACKUP/ann/BACKUP/Monday', '{}', '55000'),
      ('ann', 'LIVE_USER/ann/mailBox_Log/1', '{}', ''), ('ann', 'LIVE_USER/ann/Save/LastSave', '{}', ''),
      ('ann', 'LIVE_USER/ann', '{"accountLV":{"nick":"Ann"},"much":"more"}', '') LOOP
    IF one.column1 = 'full' THEN
      UPDATE cloud.disk SET has_room = false;
      CONTINUE;
    END IF;
    EXECUTE format('SET SESSION AUTHORIZATION %I', one.column1);
    BEGIN
      state := '';
      PERFORM cloud.write(one.column2, one.column3);
    EXCEPTION WHEN OTHERS THEN state := sqlstate;
    END;
    RESET SESSION AUTHORIZATION;
    IF state <> one.column4 THEN RAISE EXCEPTION '%: expected "%", not "%"', one, one.column4, state; END IF;
  END LOOP;
END $test$;

UPDATE cloud.disk SET has_room = true;

-- Nor does it help him to be many: those of one address hold no more than so much together.
UPDATE cloud.player SET held = 0, address = 'there' WHERE id = 'cid';
INSERT INTO cloud.player (id, held, address) SELECT 'crowd' || n, 30000000, 'there' FROM generate_series(1, 20) AS n;
SELECT cloud.tidy() \g /dev/null
DO $test$
BEGIN
  SET SESSION AUTHORIZATION cid;
  PERFORM cloud.write('LIVE_USER/cid', '{"a":2}');
  BEGIN
    PERFORM cloud.write('LIVE_USER/cid/LOG/2', '{}');
    RAISE EXCEPTION 'one more of a crowd may keep more';
  EXCEPTION WHEN insufficient_privilege THEN NULL;
  END;
  RESET SESSION AUTHORIZATION;
END $test$;
DELETE FROM cloud.player WHERE id LIKE 'crowd%';
SELECT cloud.tidy() \g /dev/null

-- Who signs up is a player with room of his own, and no more than that.
SET SESSION AUTHORIZATION door;
SELECT id, length(secret) >= 64 AS long_enough FROM cloud.sign_up() \gset
RESET SESSION AUTHORIZATION;
SELECT 1 / (:'long_enough'::boolean AND NOT rolsuper AND NOT rolcreaterole AND NOT rolcreatedb)::int AS sound
  FROM pg_roles WHERE rolname = :'id' \g /dev/null
-- One address cannot use up the places of all.
DO $test$
DECLARE
  made int := 0;
BEGIN
  SET SESSION AUTHORIZATION door;
  BEGIN
    LOOP
      PERFORM cloud.sign_up();
      made := made + 1;
    END LOOP;
  EXCEPTION WHEN insufficient_privilege THEN NULL;
  END;
  RESET SESSION AUTHORIZATION;
  IF made NOT BETWEEN 5 AND 50 THEN RAISE EXCEPTION '% players from one address', made; END IF;
END $test$;

-- Whoever changes the door locks out nobody for longer than a second.
ALTER ROLE door PASSWORD 'invitation';
INSERT INTO cloud.door SELECT rolpassword FROM pg_authid WHERE rolname = 'door';
SET SESSION AUTHORIZATION door;
ALTER ROLE door PASSWORD 'mine';
ALTER ROLE door SET default_transaction_read_only = on;
RESET SESSION AUTHORIZATION;
SELECT cloud.tidy() \g /dev/null
SELECT 1 / (rolpassword = (SELECT password FROM cloud.door) AND NOT EXISTS (SELECT FROM pg_db_role_setting
  WHERE setrole = 'door'::regrole))::int AS open FROM pg_authid WHERE rolname = 'door' \g /dev/null

-- What a player does wrong is not written into the server's log.
SELECT size AS before FROM pg_stat_file('server.log') \gset
SET SESSION AUTHORIZATION bob;
\set ON_ERROR_STOP off
\set VERBOSITY sqlstate
SELECT repeat('x', 1000000)::int;
\set ON_ERROR_STOP on
RESET SESSION AUTHORIZATION;
SELECT 1 / (size < :before + 1000)::int AS quiet FROM pg_stat_file('server.log') \g /dev/null

SELECT 'every attempt ended as it should: ' || count(*) FROM attempt;
