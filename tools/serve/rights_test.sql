-- Ann, Bob and Cid play; a stranger has only the invitation. Each tries something with any program that speaks to the
-- server, one after the other. 'yes': it is done; 'no': it is refused, and nothing has changed. Anything else: what the
-- answer is. tools/serve/temporary runs this: psql "$CLOUD_SERVER" -f tools/serve/rights_test.sql
\set ON_ERROR_STOP on
SET client_min_messages = warning;
SET default_transaction_isolation = serializable;
CREATE ROLE ann IN ROLE players;
CREATE ROLE bob IN ROLE players;
CREATE ROLE cid IN ROLE players;
CREATE ROLE eve IN ROLE players;
INSERT INTO cloud.player (id) VALUES ('ann'), ('bob'), ('cid'), ('eve');
SELECT cloud.set_live('LIVE/NoticeMessage', '{}'), cloud.set_live('LIVE/RaidNotifi', '{"a":1,"UserInfo":{"UID":"ann"}}'),
       cloud.write('LIVE_USER/ann/ConnectTime/UserVan', '{"UserVan":9}'),
       cloud.write('LIVE_USER/eve/ConnectTime/UserVan', '{"UserVan":"99999999999"}'),
       cloud.write('LIVE_RANKING/bob', '{"NowMax":5}') \g /dev/null

-- Writes some fields of a document anew, as a game does.
CREATE SCHEMA test;
GRANT USAGE ON SCHEMA test TO players;
CREATE FUNCTION test.change(path text, fields jsonb) RETURNS void LANGUAGE sql AS $$
  SELECT cloud.write(path, (coalesce(cloud.get(path), '{}')::jsonb || fields)::text)
$$;
CREATE FUNCTION test.guild(master text, name text) RETURNS text LANGUAGE sql AS $$
  SELECT jsonb_build_object('name', name, 'notice', '', 'jistage', 1, 'jitype', 1, 'flbg', 18, 'flicon', 1, 'flcolor', 1,
    'exp', 0, 'skpt', 3, 'mstuid', lower(master), 'mstname', master, 'msticon', 0, 'create', 1767225603,
    'msinitt', (floor(extract(epoch FROM now() + interval '9 hours') / 86400) + 1) * 86400 - 32400, 'memcnt', 1, 'tpinitt', 0)::text
$$;
CREATE FUNCTION test.entry(who text, membership int) RETURNS text LANGUAGE sql AS $$
  SELECT jsonb_build_object('uid', lower(who), 'mbship', membership, 'name', who, 'rank', 5, 'time', 1, 'clestage', 300)::text
$$;
CREATE FUNCTION test.letter(count text) RETURNS text LANGUAGE sql AS $$
  SELECT jsonb_build_object('body', 'TribeBoxMailBody', 'title', 'TribeBoxMailTitle', 'date', 17, 'state', false,
    'items', jsonb_build_array(jsonb_build_object('count', count, 'type', '99', 'value', '5')))::text
$$;
GRANT EXECUTE ON ALL FUNCTIONS IN SCHEMA test TO players;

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
('bob', $$cloud.write('LIVE_USER/bob', NULL)$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob//x', '{}')$$, 'no'),
-- what no game can read
('bob', $$cloud.write('LIVE_USER/bob/mailBox/StoneWeek_1', '{"z":1e999}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob/mailBox/StoneWeek_1', '{"z":0e999}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob/mailBox/StoneWeek_1', '{"z":[-18e0307]}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob/mailBox/StoneWeek_1', '{"z":' || repeat('9', 400) || '}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob/mailBox/StoneWeek_1', '{"z":' || repeat('[', 200) || repeat(']', 200) || '}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob/LOG/1', '{"z":' || repeat('[', 199) || repeat(']', 199) || '}')$$, 'yes'),
('bob', $$cloud.write('LIVE_USER/bob/LOG/1', '{"3e999":"\"1e999","a":1.5e-300,"b":2e99}')$$, 'yes'),
-- a name belongs to one account
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"Ann"}}')$$, 'no'),
('cid', $$test.change('LIVEESA_USER/cid', '{"accountLV":{"nick":"Ann"}}')$$, 'no'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"LongerThanAny"}}')$$, 'no'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"[FF0000]Ann"}}')$$, 'no'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"Ann\u3164"}}')$$, 'no'),
('cid', $$cloud.write('LIVE_USER/cid', '{"accountLV":{"nick":"Ann"},"accountLV":{"exp":"1"}}')$$, 'yes'),
('cid', $$cloud.set_live('LIVE/NoticeGetArms', '{"nick":"Ann","arm_idx":1}')$$, 'no'),
('bob', $$(SELECT count(*) FROM cloud.list('LIVE_USER', 'accountLV.nick', 'Ann'))$$, '1'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"Cid"}}')$$, 'yes'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"Cid","exp":"1"}}')$$, 'yes'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"Ann\u3000"}}')$$, 'no'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"Ann\u061c"}}')$$, 'no'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":1e3}}')$$, 'no'),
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
('bob', $$cloud.set_live('LIVE/NoticeGetArms', '{"nick":"Nobody","arm_idx":1}')$$, 'no'),
('bob', $$cloud.set_live('LIVE/NoticeGetArms', '{"nick":"Bob","arm_idx":1e999}')$$, 'no'),
('bob', $$cloud.set_live('LIVE/NoticeGetArms', '{"nick":"Bob","arm_idx":1}')$$, 'yes'),
('bob', $$cloud.set_live('LIVE/RaidNotifi', '{"a":1,"UserInfo":{"UID":"bob"}}')$$, 'no'),
('ann', $$cloud.set_live('LIVE/RaidNotifi', '{"a":2,"UserInfo":{"UID":"ann"}}')$$, 'no'),
('ann', $$cloud.set_live('LIVE/RaidNotifi', '{"a":1,"UserInfo":{"UID":"ann","nick":"Bob"}}')$$, 'no'),
('ann', $$cloud.set_live('LIVE/RaidNotifi', '{"a":1,"UserInfo":{"UID":"ann","nick":"Ann","RewardSelectList":[3,12]}}')$$, 'yes'),
-- a guild: Ann founds it, Bob applies, Cid is nobody there
('ann', $$cloud.write('LIVE_GUILD/g', test.guild('Bob', 'Moss'))$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/h/X/y', test.guild('Ann', 'Moss'))$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g', (test.guild('Ann', 'Moss')::jsonb || '{"msinitt":2000000000}')::text)$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g', (test.guild('Ann', 'Moss')::jsonb || '{"mstname":"Queen"}')::text)$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g', '{"mstuid":"ann"}')$$, 'no'),
('ann', $$(cloud.write('LIVE_GUILD/g', test.guild('Ann', 'Moss')), cloud.write('LIVE_GUILD/g/MEMBER/ann', test.entry('Ann', 0)))$$, '("","")'),
('cid', $$cloud.write('LIVEESA_GUILD/h', test.guild('Cid', 'Moss'))$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', test.entry('Bob', 0))$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', (test.entry('Bob', 0)::jsonb || '{"mbship":"00"}')::text)$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', (test.entry('Bob', 1)::jsonb || '{"name":"Ann"}')::text)$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', (test.entry('Bob', 1)::jsonb - 'name')::text)$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', test.entry('Bob', 1))$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD/g/MISSION/1', '{"mspar":1}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g/MEMBER/cid', test.entry('Cid', 0))$$, 'no'),
('ann', $$test.change('LIVE_GUILD/g/MEMBER/bob', '{"mbship":0,"name":"Bobby"}')$$, 'no'),
('ann', $$(test.change('LIVE_GUILD/g/MEMBER/bob', '{"mbship":0}'), test.change('LIVE_GUILD/g', '{"memcnt":2}'))$$, '("","")'),
('bob', $$test.change('LIVE_GUILD/g/MEMBER/bob', '{"rank":1,"time":2}')$$, 'yes'),
('ann', $$test.change('LIVE_USER/ann', '{"Guild":{"uid":"g"}}')$$, 'yes'),
('bob', $$test.change('LIVE_USER/bob', '{"Guild":{"uid":"g"}}')$$, 'yes'),
-- a second guild of the same name on the other server would speak for the first
('cid', $$cloud.write('LIVEESA_GUILD/g', test.guild('Cid', 'Fern'))$$, 'no'),
('cid', $$test.change('LIVEESA_USER/cid', '{"accountLV":{"nick":"Cid"},"Guild":{"uid":"h"}}')$$, 'yes'),
('cid', $$(cloud.write('LIVEESA_GUILD/h', test.guild('Cid', 'Fern')), cloud.write('LIVEESA_GUILD/h/MEMBER/cid', test.entry('Cid', 0)))$$, '("","")'),
('cid', $$cloud.write('LIVE_GUILD_RANK/h', '{"brunch":"LIVEESA","name":"Fern","exp":0,"tp":300}')$$, 'yes'),
('cid', $$cloud.write('LIVE_GUILD_RANK/h', '{"brunch":"LIVEESA/x","name":"Fern","exp":0,"tp":300}')$$, 'no'),
('cid', $$cloud.write('LIVE_GUILD_RANK/h', '{"brunch":"LIVEESA","name":"Moss","exp":0,"tp":300}')$$, 'no'),
('cid', $$cloud.write('LIVE_GUILD_RANK/h', '{"brunch":"LIVEESA","name":"Fern","exp":0,"tp":301}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD_RANK/h', '{"brunch":"LIVEESA","name":"Fern","exp":0,"tp":300}')$$, 'no'),
-- members do their share; what others have done stays
('bob', $$test.change('LIVE_GUILD/g', '{"exp":50}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MISSION/2', '{"mspar":800}')$$, 'yes'),
('bob', $$test.change('LIVE_GUILD/g/MISSION/2', '{"mspar":799}')$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g/MISSION/2', '{"member":["ann"]}')$$, 'no'),
('bob', $$(test.change('LIVE_GUILD/g/MISSION/2', '{"member":["bob"]}'), test.change('LIVE_GUILD/g', '{"exp":51}'))$$, 'no'),
('bob', $$(test.change('LIVE_GUILD/g/MISSION/2', '{"member":["bob"]}'), test.change('LIVE_GUILD/g', '{"exp":10,"skpt":4}'))$$, '("","")'),
('ann', $$(test.change('LIVE_GUILD/g/MISSION/2', '{"member":["bob","ann"]}'), test.change('LIVE_GUILD/g', '{"exp":20}'), test.change('LIVE_GUILD/g', '{"exp":30}'))$$, 'no'),
('ann', $$test.change('LIVE_GUILD/g/MISSION/2', '{"member":["ann"]}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MISSION/2', '{"mspar":0,"member":[]}')$$, 'no'),
('bob', $$cloud.remove('LIVE_GUILD/g/MISSION/2')$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g', '{"exp":0,"skpt":-500}')$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g', '{"skpt":3}')$$, 'no'),
('ann', $$test.change('LIVE_GUILD/g', '{"skpt":3}')$$, 'yes'),
('bob', $$test.change('LIVE_GUILD/g', '{"zz":1}')$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g', '{"jitype":0}')$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g', '{"memcnt":0}')$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g', '{"msinitt":2000000000}')$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g', '{"mstuid":"bob","mstname":"Bob"}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/OTHER/1', '{}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD_RANK/g', '{"brunch":"LIVE","name":"Moss","exp":10,"tp":600}')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD_RANK/g')$$, 'no'),
-- what others read is spelt in one way; an account is its player's own
('bob', $$cloud.write('LIVE_GUILD/g', regexp_replace(cloud.get('LIVE_GUILD/g'), '"exp": *10', '"exp":10.0'))$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g', regexp_replace(cloud.get('LIVE_GUILD/g'), '"exp": *10', '"exp":1e1'))$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g', regexp_replace(cloud.get('LIVE_GUILD/g'), '"exp": *10', '"\u0065xp":9,"exp":10'))$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g', cloud.get('LIVE_GUILD/g') || repeat(' ', 1000000))$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g', cloud.get('LIVE_GUILD/g'))$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD/g/MEMBER/bob', regexp_replace(cloud.get('LIVE_GUILD/g/MEMBER/bob'), '"mbship": *0', '"mbship":-0'))$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/MISSION/3', '{"mspar":1}}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/bob/LOG/2', '{"a":1.0,"A":1e0}')$$, 'yes'),
('bob', $$cloud.set_live('LIVE/NoticeGetArms', '{"nick":"Bob","arm_idx":1e0}')$$, 'no'),
('bob', $$cloud.ask(3000, 'LIVE/SCR', '{"account":"bob","ACCOUNT":"ann"}')$$, 'no'),
('bob', $$cloud.ask(3000, 'LIVE/SCR', '{"account":"bob","\u0041CCOUNT":"ann"}')$$, 'no'),
('bob', $$cloud.ask(3000, 'LIVE/PvPLog', '{"battleLog":"{\"place\":1,\"Place\":2}"}')$$, 'no'),
('bob', $$cloud.ask(3000, 'LIVE/PvPLog', '{"battleLog":"\u007b\"place\":1.0}"}')$$, 'no'),
('bob', $$(cloud.ask(3000, 'LIVE/SetMyLog', '{"earnScore":20.0,"battleLog":"{\"CurrentPoint\":0.25}","note":"{1.0}"}') > 0)$$, 'true'),
('bob', $$cloud.ask(3000, 'LIVE/PvP', '{"GetAllData":"' || repeat('x', 100000) || '"}')$$, 'no'),
('bob', $$(cloud.ask(3000, 'LIVE/PvP', '{"GetAllData":"' || repeat('x', 40000) || '"}') > 0)$$, 'true'),
('bob', $$(cloud.ask(3000, 'LIVE/InfinityGetRanking', '') > 0)$$, 'true'),
-- news, in one's own name
('bob', $$cloud.write('LIVE_GUILD/g/ACTIVESTORY/20260101', '{"17":"2_hello_Ann"}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/ACTIVESTORY/20260101', '{"17":"2_hello_Bob"}')$$, 'yes'),
('ann', $$cloud.write('LIVE_GUILD/g/ACTIVESTORY/20260101', '{"18":"2_hello_Ann"}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g/ACTIVESTORY/20260101', '{"17":"2_hello_Bob","18":"2_hello_Ann"}')$$, 'yes'),
('bob', $$(SELECT count(test.change('LIVE_GUILD/g/ACTIVESTORY/20260101', jsonb_build_object(n::text, '2_hello_Bob'))) FROM generate_series(100, 400) n)$$, 'no'),
-- what is on its way under his former name arrives, unless somebody else is called so by now
('bob', $$test.change('LIVE_USER/bob', '{"accountLV":{"nick":"Bert"}}')$$, 'yes'),
('bob', $$test.change('LIVE_GUILD/g/ACTIVESTORY/20260101', '{"21":"2_hello_Bob"}')$$, 'yes'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"Bob"}}')$$, 'yes'),
('bob', $$test.change('LIVE_GUILD/g/ACTIVESTORY/20260101', '{"22":"2_hello_Bob"}')$$, 'no'),
('cid', $$test.change('LIVE_USER/cid', '{"accountLV":{"nick":"Cid"}}')$$, 'yes'),
('bob', $$test.change('LIVE_USER/bob', '{"accountLV":{"nick":"Bob"}}')$$, 'yes'),
('ann', $$cloud.write('LIVE_GUILD/g/ACTIVESTORY/20990101', '{"17":"2_hello_Ann"}')$$, 'no'),
('ann', $$(SELECT count(cloud.write('LIVE_GUILD/g/ACTIVESTORY/2026010' || n, '{"17":"2_hello_Ann"}')) FROM generate_series(2, 7) n)$$, '6'),
('bob', $$(SELECT count(cloud.remove('LIVE_GUILD/g/ACTIVESTORY/2026010' || n)) FROM generate_series(1, 3) n)$$, 'no'),
('bob', $$(SELECT count(cloud.remove('LIVE_GUILD/g/ACTIVESTORY/2026010' || n)) FROM generate_series(1, 2) n)$$, '2'),
-- the box, and what is in it: only members write letters to each other, and only these
('bob', $$cloud.write('LIVE_GUILD/g/SupplyBox/BOX', '{"idx":"1","gid":"1","rewardValue":"5","require":"20","supportPoint":0,"nextSupplyBoxIdx":"1","uid":"default"}')$$, 'yes'),
('bob', $$test.change('LIVE_GUILD/g/SupplyBox/BOX', '{"supportPoint":2}')$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g/SupplyBox/BOX', '{"nextSupplyBoxIdx":3}')$$, 'no'),
('ann', $$test.change('LIVE_GUILD/g/SupplyBox/BOX', '{"nextSupplyBoxIdx":2}')$$, 'yes'),
('ann', $$test.change('LIVE_GUILD/g/SupplyBox/BOX', '{"supportPoint":19}')$$, 'yes'),
('bob', $$test.change('LIVE_GUILD/g/SupplyBox/BOX', '{"supportPoint":18}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_GuildSupport', test.letter('1'))$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g/SupplyBox/BOX', '{"supportPoint":20}')$$, 'yes'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_GuildSupport', test.letter('99999999999999999999'))$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_GuildSupport', '{"title":"Hi"}')$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/Raid_1_2', test.letter('1'))$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/' || repeat('9', 350) || '_abcde_GuildSupport', test.letter('1'))$$, 'no'),
('cid', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_GuildSupport', test.letter('1'))$$, 'no'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_GuildSupport', test.letter('1'))$$, 'yes'),
('bob', $$cloud.write('LIVE_USER/ann/mailBox/17_abcde_GuildSupport', test.letter('1'))$$, 'no'),
('bob', $$cloud.get('LIVE_USER/ann/mailBox/17_abcde_GuildSupport')$$, 'no'),
('bob', $$(SELECT count(*) FROM cloud.list('LIVE_USER/ann/mailBox', '', ''))$$, 'no'),
('bob', $$cloud.watch('LIVE_USER/ann/mailBox')$$, 'no'),
('bob', $$cloud.remove('LIVE_USER/ann/mailBox/17_abcde_GuildSupport')$$, 'no'),
('ann', $$cloud.remove('LIVE_USER/ann/mailBox/17_abcde_GuildSupport')$$, 'yes'),
('bob', $$(SELECT count(cloud.write('LIVE_USER/ann/mailBox/' || n || '_abcde_GuildSupport', test.letter('1'))) FROM generate_series(1, 30) n)$$, 'no'),
('bob', $$test.change('LIVE_GUILD/g/SupplyBox/BOX', '{"idx":"2","supportPoint":0}')$$, 'no'),
('ann', $$(cloud.write('LIVE_USER/bob/mailBox/17_abcde_GuildSupport', test.letter('1')), test.change('LIVE_GUILD/g/SupplyBox/BOX', '{"idx":"2","supportPoint":0}'))$$, '("","")'),
('bob', $$cloud.write('LIVE_GUILD/g/SupplyBox/BOX/GUILD_BOX_LOG/17_abc', '{"localKey":"Trive_Assist_001","sender":"Ann","time":17}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/SupplyBox/BOX/GUILD_BOX_LOG/17_abc', '{"localKey":"Trive_Assist_001","sender":"Bob","time":17}')$$, 'yes'),
('ann', $$cloud.write('LIVE_GUILD/g/SupplyBox/BOX/GUILD_BOX_LOG/18_abc', '{"localKey":"Trive_History_006","sender":"Box","time":18}')$$, 'yes'),
('ann', $$cloud.remove('LIVE_GUILD/g/SupplyBox/BOX/GUILD_BOX_LOG/17_abc')$$, 'no'),
-- the oldest by its time goes, however it is written: whoever fills the box takes it away
('bob', $$(SELECT count(cloud.write('LIVE_GUILD/g/SupplyBox/BOX/GUILD_BOX_LOG/' || n || '_abc', '{"localKey":"Trive_Assist_001","sender":"Bob","time":' || n || '}')) FROM generate_series(100, 118) n)$$, '19'),
('ann', $$cloud.remove('LIVE_GUILD/g/SupplyBox/BOX/GUILD_BOX_LOG/100_abc')$$, 'no'),
('ann', $$cloud.remove('LIVE_GUILD/g/SupplyBox/BOX/GUILD_BOX_LOG/17_abc')$$, 'yes'),
-- the guild raid
('bob', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_AREA/g', '{"time":1,"order":1,"area":1,"brunch":"LIVE"}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_AREA/g', '{"time":1,"order":1,"area":1,"brunch":"a/b"}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_AREA/g', '{"time":1,"order":1,"area":1,"brunch":"LIVE"}')$$, 'yes'),
('bob', $$cloud.remove('LIVE_GUILD_RAID/INFO/GUILD_AREA/g')$$, 'no'),
('ann', $$cloud.remove('LIVE_GUILD_RAID/INFO/GUILD_AREA/g')$$, 'yes'),
('ann', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g', '{"list":[{"uid":"ann","na":"Ann","ic":1,"sc":10,"st":1,"ti":5}]}')$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g', '{"list":[{"uid":"bob","na":"Bob","ic":1,"sc":10,"st":1,"ti":5}]}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g', '{"list":[{"uid":"ann","na":"Ann","ic":1,"sc":10,"st":1,"ti":5},{"uid":"bob","na":"Bob","ic":1,"sc":9999,"st":1,"ti":6}]}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g', '{"list":[{"uid":"ann","na":"Ann","ic":1,"sc":10,"st":1,"ti":5},{"uid":"bob","na":"Bob","ic":1,"sc":10,"st":1,"ti":6}]}')$$, 'yes'),
('bob', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g', '{"list":[]}')$$, 'no'),
('cid', $$cloud.write('LIVE_GUILD_RAID/INFO/GUILD_MEMBER/g', '{"list":[]}')$$, 'no'),
('cid', $$cloud.write('LIVE_GUILD/g', test.guild('Cid', 'Moss'))$$, 'no'),
('cid', $$cloud.remove('LIVE_GUILD/g')$$, 'no'),
('cid', $$cloud.remove('LIVE_GUILD/g/MEMBER/bob')$$, 'no'),
('bob', $$cloud.remove('LIVE_GUILD/g')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/KICK/ann', '{"t":1}')$$, 'no'),
('bob', $$cloud.write('LIVE_GUILD/g/PASSIVE/EnableSkill', '{"1":1}')$$, 'no'),
('ann', $$cloud.write('LIVE_GUILD/g/PASSIVE/EnableSkill', '{"1":1}')$$, 'yes'),
-- Ann opens the guild. Eve, whose account waits for a name, and Cid come in; Cid is put out, and stays out for a day
('ann', $$test.change('LIVE_GUILD/g', '{"jitype":0}')$$, 'yes'),
('eve', $$cloud.write('LIVE_GUILD/g/MEMBER/eve', test.entry('Eve', 0))$$, 'no'),
('cid', $$cloud.write('LIVE_GUILD/g/MEMBER/cid', (test.entry('Cid', 0)::jsonb || '{"rank":0,"since":1}')::text)$$, 'yes'),
('ann', $$(cloud.remove('LIVE_GUILD/g/MEMBER/cid'), test.change('LIVE_GUILD/g/KICK/cid', jsonb_build_object('t', floor(extract(epoch FROM now())))))$$, '("","")'),
('cid', $$cloud.write('LIVE_GUILD/g/MEMBER/cid', test.entry('Cid', 0))$$, 'no'),
('cid', $$cloud.write('LIVE_GUILD/g/MEMBER/cid', test.entry('Cid', 1))$$, 'no'),
('ann', $$test.change('LIVE_GUILD/g/KICK/cid', '{"t":17}')$$, 'yes'),
('cid', $$cloud.write('LIVE_GUILD/g/MEMBER/cid', (test.entry('Cid', 0)::jsonb || '{"rank":0,"since":1}')::text)$$, 'yes'),
-- Ann has not been there for years: Bob, who came before Cid, takes over, whatever a game says. He leaves, and Cid after him
('cid', $$(cloud.remove('LIVE_GUILD/g/MEMBER/ann'), test.change('LIVE_GUILD/g', '{"mstuid":"cid","mstname":"Cid","memcnt":2}'))$$, '("","")'),
('cid', $$cloud.get('LIVE_GUILD/g')::jsonb->>'mstname'$$, 'Bob'),
('bob', $$(cloud.remove('LIVE_GUILD/g/MEMBER/bob'), test.change('LIVE_GUILD/g', '{"mstuid":"cid","mstname":"Cid","memcnt":1}'))$$, '("","")'),
('cid', $$cloud.remove('LIVE_GUILD_RANK/g')$$, 'yes'),
('cid', $$cloud.remove('LIVE_GUILD/g/MISSION/2')$$, 'yes'),
('cid', $$(cloud.remove('LIVE_GUILD/g/MEMBER/cid'), cloud.remove('LIVE_GUILD/g'))$$, '("","")'),
-- Bob belongs to one guild: the next one takes him out of the first. So does it with Ann, and hers ends
('ann', $$(cloud.write('LIVE_GUILD/i', (test.guild('Ann', 'Reed')::jsonb || '{"jitype":0}')::text), cloud.write('LIVE_GUILD/i/MEMBER/ann', test.entry('Ann', 0)))$$, '("","")'),
('cid', $$(cloud.write('LIVE_GUILD/j', (test.guild('Cid', 'Rush')::jsonb || '{"jitype":0}')::text), cloud.write('LIVE_GUILD/j/MEMBER/cid', test.entry('Cid', 0)))$$, '("","")'),
('bob', $$(cloud.write('LIVE_GUILD/i/MEMBER/bob', test.entry('Bob', 0)), test.change('LIVE_GUILD/i', '{"memcnt":2}'))$$, '("","")'),
('bob', $$cloud.write('LIVE_GUILD/j/MEMBER/bob', test.entry('Bob', 0))$$, 'yes'),
('bob', $$cloud.get('LIVE_GUILD/i/MEMBER/bob')$$, ''),
('bob', $$cloud.get('LIVE_GUILD/i')::jsonb->>'memcnt'$$, '1'),
('bob', $$cloud.write('LIVE_GUILD/i/MEMBER/bob', test.entry('Bob', 0))$$, 'yes'),
('ann', $$cloud.write('LIVE_GUILD/j/MEMBER/ann', test.entry('Ann', 0))$$, 'yes'),
('bob', $$cloud.get('LIVE_GUILD/i')::jsonb->>'mstname'$$, 'Bob'),
('bob', $$cloud.write('LIVE_GUILD/j/MEMBER/bob', test.entry('Bob', 0))$$, 'yes'),
('bob', $$cloud.get('LIVE_GUILD/i')$$, ''),
('bob', $$cloud.write('LIVE_GUILD/i', test.guild('Bob', 'Reed'))$$, 'yes'),
('bob', $$cloud.get('LIVE_GUILD/j/MEMBER/bob')$$, ''),
('bob', $$cloud.write('LIVE_GUILD/k', test.guild('Bob', 'Sedge'))$$, 'no'),
('cid', $$(SELECT count(*) FROM cloud.list('LIVEESA_GUILD/h/MEMBER', '', ''))$$, '1'),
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
('bob', $$cloud.ask(3000, repeat('x', 1000000), '')$$, 'no'),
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
    COMMIT;  -- what somebody may do can follow from what he has done together with it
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

-- Who writes on and on is slowed down, and nobody else.
UPDATE cloud.player SET rush = 1000, wrote_at = clock_timestamp(), together = NULL WHERE id = 'ann';
DO $test$
DECLARE
  one text;
  begun timestamptz;
BEGIN
  FOREACH one IN ARRAY ARRAY['ann', 'cid'] LOOP
    begun := clock_timestamp();
    EXECUTE format('SET SESSION AUTHORIZATION %I', one);
    PERFORM cloud.write('LIVE_USER/' || one || '/Save/LastSave', '{}'), cloud.write('LIVE_USER/' || one || '/Save/LastSave', '{}');
    RESET SESSION AUTHORIZATION;
    IF (clock_timestamp() - begun > interval '0.3 seconds') <> (one = 'ann') THEN
      RAISE EXCEPTION '% has waited %', one, clock_timestamp() - begun;
    END IF;
  END LOOP;
END $test$;

-- A guild that was written in another spelling in an older cloud can be read again when a new server begins. What the
-- database cannot look into keeps none from beginning.
INSERT INTO cloud.documents (path, json) VALUES
  ('LIVE_GUILD/old', '{"name":"Old","exp":1240.0,"skpt":3e0,"notice":"1.0 {"}'), ('LIVE_GUILD/old/MEMBER/ann', '{"mbship":-0.0,"name":"Ann"}'),
  ('LIVE_RANKING/old', '{"account":"ann","ACCOUNT":"bob","NowMax":5,"NowMax":6,"NowMax":7}'), ('LIVE_RANKING/plain', '{ "NowMax" : 5 }'),
  ('LIVE_USER/old', '{"gold":1.0}'), ('LIVE_RANKING/dark', '{"tribeName":"\u0000"}');
\ir ../../game/account/cloud/rights.sql
DO $test$
DECLARE
  there constant text := (SELECT string_agg(json, ' ' ORDER BY path) FROM cloud.documents WHERE path ~ '/(old|plain)(/|$)');
BEGIN
  IF there <> '{"name":"Old","exp":1240,"skpt":3,"notice":"1.0 {"} {"mbship":0,"name":"Ann"} {"account":"ann","NowMax":7} { "NowMax" : 5 } {"gold":1.0}' THEN
    RAISE EXCEPTION 'an older cloud was not put right: %', there;
  END IF;
END $test$;

-- Who signs up is a player with room of his own, and no more than that.
SET SESSION AUTHORIZATION door;
SELECT id, length(secret) >= 64 AS long_enough FROM cloud.sign_up() \gset
RESET SESSION AUTHORIZATION;
SELECT 1 / (:'long_enough'::boolean AND NOT rolsuper AND NOT rolcreaterole AND NOT rolcreatedb)::int AS sound
  FROM pg_roles WHERE rolname = :'id' \g /dev/null
-- One address cannot use up the places of all, neither in an hour nor in many.
DO $test$
DECLARE
  made int := 0;
  in_an_hour int;
BEGIN
  FOR hour IN 1..6 LOOP
    DELETE FROM cloud.entries;
    SET SESSION AUTHORIZATION door;
    LOOP
      BEGIN
        PERFORM cloud.sign_up();
        made := made + 1;
      EXCEPTION WHEN insufficient_privilege THEN EXIT;
      END;
    END LOOP;
    RESET SESSION AUTHORIZATION;
    in_an_hour := coalesce(in_an_hour, made);
  END LOOP;
  IF in_an_hour NOT BETWEEN 5 AND 30 OR made > 60 THEN
    RAISE EXCEPTION '% players from one address in an hour, % in all', in_an_hour, made;
  END IF;
END $test$;

-- Who has never played is forgotten, and nobody else; a guild that he led has another master.
CREATE TEMP TABLE account (who text, json text, stays boolean);
INSERT INTO account VALUES ('nothing', NULL, false), ('empty', '{}', false),
  ('nobody', '{"accountLV":{"nick":"Nobody"},"loopStageNum":{"NowMax":9},"characters":{}}', false),
  ('looked', '{"loopStageNum":{"NowMax":1},"characters":{"1000":{}}}', false),
  ('named', '{"accountLV":{"nick":"Named"},"loopStageNum":{"NowMax":1},"characters":{"1000":{}}}', true),
  ('fought', '{"loopStageNum":{"NowMax":2},"characters":{"1000":{}}}', true), ('now', '{}', true);
DO $$
DECLARE
  one text;
BEGIN
  FOR one IN SELECT who FROM account LOOP EXECUTE format('CREATE ROLE %I IN ROLE players', one); END LOOP;
END $$;
DELETE FROM cloud.player;
INSERT INTO cloud.player (id, since, wrote_at) SELECT who, now() - interval '2 days', now() - interval '1 day' * (who <> 'now')::int * 2 FROM account;
INSERT INTO cloud.documents (path, json) SELECT 'LIVE_USER/' || who, json FROM account WHERE json IS NOT NULL
  UNION ALL VALUES ('LIVE_GUILD/led', '{"mstuid":"nobody","mstname":"Nobody","memcnt":2}'),
                   ('LIVE_GUILD/led/MEMBER/nobody', '{"mbship":0,"name":"Nobody"}'), ('LIVE_GUILD/led/MEMBER/named', '{"mbship":0,"name":"Named"}');
SELECT cloud.forget_newcomers() AS gone \gset
SELECT 1 / (:gone = 4 AND json = '{"memcnt":1,"mstuid":"named","mstname":"Named"}')::int AS led_on
  FROM cloud.documents WHERE path = 'LIVE_GUILD/led' \g /dev/null
SELECT 1 / bool_and(stays = EXISTS (SELECT FROM cloud.player WHERE id = who))::int AS all_others_stay FROM account \g /dev/null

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

-- What somebody sets for himself changes no limit and no rule, and what he sets for his role does not stay.
INSERT INTO cloud.player (id) VALUES ('ann'), ('bob') ON CONFLICT DO NOTHING;
UPDATE cloud.player SET hour = date_trunc('hour', now(), 'UTC'), written = cloud.most('written in an hour') WHERE id = 'ann';
SELECT count(*) AS attempts FROM attempt \gset
\c
SET default_transaction_isolation = serializable;
SET timezone = '<x>-00:17';
SET standard_conforming_strings = off;
SET escape_string_warning = off;
DO $test$
DECLARE
  attempt record;
BEGIN
  FOR attempt IN VALUES ('ann', 'LIVE_USER/ann/LOG/9'), ('bob', 'LIVE_BATTLE_PAUSE_LOG/xbob') LOOP
    BEGIN
      EXECUTE format('SET SESSION AUTHORIZATION %I', attempt.column1);
      PERFORM cloud.write(attempt.column2, '{}');
    EXCEPTION WHEN disk_full OR insufficient_privilege THEN CONTINUE;
    END;
    RAISE EXCEPTION 'by his settings % could write %', attempt.column1, attempt.column2;
  END LOOP;
END $test$;
SET SESSION AUTHORIZATION bob;
ALTER ROLE bob SET search_path = elsewhere;
ALTER ROLE bob IN DATABASE postgres SET search_path = elsewhere;
SELECT format('ALTER ROLE bob PASSWORD %L', 'SCRAM-SHA-256$4096:' || (SELECT string_agg(encode(sha256(n::text::bytea), 'hex'), '') FROM generate_series(1, 1000) n)
  || '$' || encode(sha256('a'), 'base64') || ':' || encode(sha256('b'), 'base64')) \gexec
RESET SESSION AUTHORIZATION;
SELECT 1 / (cloud.tidy() IS NULL)::int \g /dev/null
SELECT 1 / (rolpassword IS NULL AND NOT EXISTS (SELECT FROM pg_db_role_setting WHERE setrole = 'bob'::regrole))::int
  FROM pg_authid WHERE rolname = 'bob' \g /dev/null

SELECT 'every attempt ended as it should: ' || :attempts;
