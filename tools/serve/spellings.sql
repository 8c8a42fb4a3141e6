-- For tools/serve/spellings: hears what the games of a group write for others and report to its server, and does each of it
-- again with one field in another spelling.
\set ON_ERROR_STOP on
SET client_min_messages = warning;
CREATE SCHEMA test;
GRANT USAGE ON SCHEMA test TO players;

-- The whole group lives at another moment from now on.
CREATE FUNCTION test.travel(moment timestamptz) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
  EXECUTE format('CREATE OR REPLACE FUNCTION cloud.clock() RETURNS bigint LANGUAGE sql STABLE AS '
                 '$f$ SELECT floor(extract(epoch FROM clock_timestamp() + %L::interval) * 1000)::bigint $f$',
                 moment - clock_timestamp());
END $$;

-- --- what is heard --- of documents, and with a colon live values, how they were and are; of a report what it says, and when
-- it is answered

CREATE TABLE test.heard (number bigserial PRIMARY KEY, together xid8 NOT NULL DEFAULT pg_current_xact_id(), who text NOT NULL,
                         kind text NOT NULL, path text NOT NULL, old text, new text, port int);
CREATE INDEX ON test.heard (together);
CREATE FUNCTION test.hear() RETURNS trigger LANGUAGE plpgsql AS $$
BEGIN
  IF TG_TABLE_NAME <> 'request' THEN
    INSERT INTO test.heard (who, kind, path, old, new) VALUES (session_user, 'document',
      CASE TG_TABLE_NAME WHEN 'live' THEN ':' ELSE '' END || coalesce(NEW.path, OLD.path), OLD.json, NEW.json);
  ELSIF TG_OP = 'INSERT' AND current_setting('test.again', true) IS DISTINCT FROM 'yes' THEN
    INSERT INTO test.heard (who, kind, path, new, port) VALUES (NEW.player, 'report', NEW.path, NEW.body, NEW.port);
  ELSIF TG_OP = 'UPDATE' THEN
    INSERT INTO test.heard (who, kind, path) VALUES (NEW.player, 'answer', NEW.id);
  END IF;
  RETURN NULL;
END $$;
CREATE TRIGGER hear AFTER INSERT OR UPDATE OR DELETE ON cloud.documents FOR EACH ROW EXECUTE FUNCTION test.hear();
CREATE TRIGGER hear AFTER INSERT OR UPDATE ON cloud.live FOR EACH ROW EXECUTE FUNCTION test.hear();
CREATE TRIGGER hear AFTER INSERT OR UPDATE ON cloud.request FOR EACH ROW EXECUTE FUNCTION test.hear();

-- Here nobody writes too much.
CREATE FUNCTION test.hurry() RETURNS trigger LANGUAGE plpgsql AS $$
BEGIN
  NEW.asked := 0;
  NEW.written := 0;
  NEW.rush := 0;
  RETURN NEW;
END $$;
CREATE TRIGGER hurry BEFORE UPDATE ON cloud.player FOR EACH ROW EXECUTE FUNCTION test.hurry();

CREATE FUNCTION test.other(who text) RETURNS text LANGUAGE sql STABLE AS $$ SELECT id FROM cloud.player WHERE id <> who LIMIT 1 $$;

-- Of which kind a document is, whosever it is and whatever its number.
CREATE FUNCTION test.kind(path text) RETURNS text LANGUAGE sql IMMUTABLE AS $$
  SELECT regexp_replace(regexp_replace(path, '/\w*(\w{25}|\d{5})\w*', '/ID', 'g'), '/\d+', '/N', 'g')
$$;

-- --- other spellings ---

-- Records travel within others as texts.
CREATE FUNCTION test.is_record(value text) RETURNS boolean LANGUAGE plpgsql IMMUTABLE AS $$
BEGIN
  RETURN value ~ '^[{[]' AND value::json IS NOT NULL;
EXCEPTION WHEN invalid_text_representation THEN
  RETURN false;
END $$;

-- Of one value, as it stands in JSON. `other`: somebody else's id.
CREATE FUNCTION test.spellings(value text, other text) RETURNS TABLE (how text, odd text) LANGUAGE sql IMMUTABLE AS $$
  SELECT * FROM (VALUES ('null', 'null'), ('a list', '[' || value || ']')) AS of_anything
  UNION ALL SELECT * FROM (VALUES ('N.0', value || '.0'), ('Ne0', value || 'e0'), ('-0', '-0'), ('a text', '"' || value || '"'))
    AS of_numbers WHERE value ~ '^-?[0-9]+$'
  UNION ALL SELECT * FROM (VALUES ('empty', '""'), ('very long', to_json(repeat('x', 5000))::text), ('a slash', '"a/b"'),
      ('another member', to_json(other)::text), ('a number', coalesce(substring(value FROM '^"([1-9][0-9]*)"$'), '7')))
    AS of_texts WHERE value LIKE '"%'
$$;

-- Of a whole record: one field at a time, at every depth. The first one of a list stands for all, and so does the first field
-- whose name is a number.
CREATE FUNCTION test.variants(json text, other text) RETURNS TABLE (field text, how text, odd text)
  LANGUAGE plpgsql IMMUTABLE AS $$
DECLARE
  kind constant text := json_typeof(json::json);
  names text[];
  parts text[];
  gain text;
BEGIN
  IF kind = 'object' THEN
    SELECT array_agg(f.key ORDER BY place), array_agg(f.value::text ORDER BY place) INTO names, parts
      FROM json_each(json::json) WITH ORDINALITY AS f (key, value, place);
    FOR i IN 1 .. coalesce(cardinality(names), 0) LOOP
      CONTINUE WHEN names[i] ~ '^[0-9]' AND array_to_string(names[:i - 1], ' ') ~ '\m[0-9]';
      RETURN QUERY SELECT concat_ws('.', names[i], v.field), v.how, '{' || (
          SELECT string_agg(to_json(names[n])::text || ':' || CASE n WHEN i THEN v.odd ELSE parts[n] END, ',' ORDER BY n)
          FROM generate_subscripts(names, 1) AS n) || '}'
        FROM test.variants(parts[i], other) AS v;
      gain := CASE WHEN parts[i] ~ '^-?[0-9]' THEN '7' ELSE to_json(other)::text END;
      RETURN QUERY SELECT names[i], t.how, CASE WHEN t.how LIKE '%before it'
          THEN regexp_replace(json, '^\s*{', format('{%s:%s,', to_json(t.name), t.value))
          ELSE regexp_replace(json, '}\s*$', format(',%s:%s}', to_json(t.name), t.value)) END
        FROM (VALUES ('a twin', names[i], gain), ('a twin in capitals', upper(names[i]), gain),
                     ('a twin in capitals before it', upper(names[i]), gain),
                     ('a twin in capitals with a slash', upper(names[i]), '"a/b"')) AS t (how, name, value)
        WHERE t.how = 'a twin' OR t.name <> names[i];
    END LOOP;
  ELSIF kind = 'array' AND json_array_length(json::json) > 0 THEN
    parts := ARRAY(SELECT value::text FROM json_array_elements(json::json));
    RETURN QUERY SELECT concat_ws('.', '1', v.field), v.how, '[' || array_to_string(v.odd || parts[2:], ',') || ']'
      FROM test.variants(parts[1], other) AS v;
  ELSIF kind = 'string' AND test.is_record(json::json #>> '{}') THEN
    RETURN QUERY SELECT v.field, v.how, to_json(v.odd)::text FROM test.variants(json::json #>> '{}', other) AS v;
  END IF;
  RETURN QUERY SELECT NULL, s.how, s.odd FROM test.spellings(json, other) AS s;
END $$;

-- --- documents ---

-- What was accepted, and which other documents it has changed.
CREATE TABLE test.accepted (path text, field text, how text, others text[]);

CREATE FUNCTION test.writes(who text, path text, json text) RETURNS void LANGUAGE plpgsql AS $$
BEGIN
  EXECUTE format('SET SESSION AUTHORIZATION %I', who);
  IF path LIKE ':%' THEN PERFORM cloud.set_live(substring(path FROM 2), json);
  ELSIF json IS NULL THEN PERFORM cloud.remove(path);
  ELSE PERFORM cloud.write(path, json);
  END IF;
  RESET SESSION AUTHORIZATION;
END $$;

CREATE VIEW test.written AS SELECT h.* FROM test.heard h JOIN cloud.player p ON p.id = h.who WHERE h.kind = 'document';
CREATE VIEW test.for_others AS SELECT w.* FROM test.written w
  WHERE w.new IS NOT NULL AND split_part(w.path, '/', 2) <> w.who AND split_part(w.path, '/', 1) !~ '_LOG$';

-- Does a transaction of a game once more in the cloud as it was before it; each write for others comes in all other spellings
-- first. Nothing of this stays.
CREATE FUNCTION test.play_again(transaction xid8) RETURNS void LANGUAGE plpgsql AS $$
DECLARE
  step record;
  one record;
  mark bigint;
  others text[];
  found test.accepted[] := '{}';
BEGIN
  BEGIN
    FOR one IN SELECT DISTINCT ON (w.path) w.path, w.old FROM test.written w WHERE w.together < pg_current_xact_id()
        AND w.number >= (SELECT min(f.number) FROM test.heard f WHERE f.together = transaction)
        AND (w.old IS NOT NULL OR w.path NOT LIKE ':%') ORDER BY w.path, w.number LOOP
      PERFORM cloud.put(one.path, one.old);
    END LOOP;
    FOR step IN SELECT * FROM test.written w WHERE w.together = transaction ORDER BY w.number LOOP
      FOR one IN SELECT v.* FROM test.for_others f, test.variants(f.new, test.other(f.who)) AS v
          WHERE f.number = step.number LOOP
        BEGIN
          mark := nextval('test.heard_number_seq');
          PERFORM test.writes(step.who, step.path, one.odd);
          others := ARRAY(SELECT DISTINCT h.path FROM test.heard h WHERE h.number > mark AND h.path <> step.path);
          RAISE SQLSTATE 'TAKEN';
        EXCEPTION
          WHEN SQLSTATE 'TAKEN' THEN found := found || (step.path, one.field, one.how, others)::test.accepted;
          WHEN serialization_failure THEN RAISE;
          WHEN OTHERS THEN NULL;  -- refused
        END;
      END LOOP;
      PERFORM test.writes(step.who, step.path, step.new);  -- what an honest game writes passes
    END LOOP;
    RAISE SQLSTATE 'TAKEN';
  EXCEPTION WHEN SQLSTATE 'TAKEN' THEN NULL;
  END;
  INSERT INTO test.accepted SELECT * FROM unnest(found);
END $$;

-- Each player writes all that there is for others once more, with each field as another kind of value, and at last with N.0
-- for all numbers. What is accepted stays, for the games to live with.
CREATE FUNCTION test.leave_behind() RETURNS void LANGUAGE plpgsql AS $$
DECLARE
  one record;
BEGIN
  FOR one IN SELECT p.id, d.path, odd.change FROM cloud.player p, cloud.documents d,
      LATERAL (SELECT jsonb_build_object(f.key, s.odd::jsonb) AS change
               FROM jsonb_each(d.json::jsonb) AS f, test.spellings(f.value::text, '') AS s
               WHERE s.how IN ('null', 'a list', 'a text', 'a number') UNION ALL SELECT NULL) AS odd
      WHERE d.path IN (SELECT path FROM test.for_others) AND split_part(d.path, '/', 2) <> p.id LOOP
    BEGIN
      PERFORM test.writes(one.id, one.path, coalesce((json::jsonb || one.change)::text,
        regexp_replace(json, '(: ?[0-9]+)([,}])', '\1.0\2', 'g'))) FROM cloud.documents d WHERE d.path = one.path;
    EXCEPTION WHEN insufficient_privilege THEN NULL;
    END;
  END LOOP;
END $$;

-- --- reports ---

CREATE TABLE test.sent (id bigint PRIMARY KEY, who text, path text, field text, how text, done boolean, answer text);

CREATE PROCEDURE test.hear_answers() LANGUAGE plpgsql AS $$
BEGIN
  COMMIT;
  WHILE EXISTS (SELECT FROM cloud.request WHERE done IS NULL) LOOP
    COMMIT;
    PERFORM pg_sleep(0.002);
  END LOOP;
  UPDATE test.sent s SET done = r.done, answer = r.answer FROM cloud.request r WHERE r.id = s.id;
  DELETE FROM cloud.request;
  COMMIT;
END $$;

-- A player sends his last report of each kind again: in all other spellings, as it was, and at last as if it were somebody
-- else's. With `plainly` only as it was. `asks`: which commands.
CREATE PROCEDURE test.report_again(who text, asks text, plainly boolean DEFAULT false) LANGUAGE plpgsql AS $$
DECLARE
  most constant int := 15;  -- at once
  report record;
  one record;
  number bigint;
BEGIN
  PERFORM set_config('test.again', 'yes', false);
  FOR report IN SELECT DISTINCT ON (h.path, h.port) h.* FROM test.heard h
      WHERE h.kind = 'report' AND h.who = report_again.who AND h.path ~ asks AND h.new <> ''
      ORDER BY h.path, h.port, h.number DESC LOOP
    FOR one IN WITH others AS (
          SELECT v.*, v.field = 'account' AND v.how LIKE 'a twin%' AS is_last
          FROM test.variants(report.new, test.other(who)) AS v WHERE NOT plainly
            -- What lies deep within a record the server only keeps: some spellings are enough.
            AND (v.field IS NULL OR v.field !~ '\..*\..*\.' OR v.how IN ('null', 'N.0', 'a twin in capitals')))
        SELECT 1 AS turn, field, how, odd FROM others UNION ALL SELECT 2, NULL, 'as it was', report.new
        UNION ALL SELECT 3, field, how, odd FROM others WHERE is_last ORDER BY turn LOOP
      -- Somebody is the first killer only once.
      IF report.path LIKE '%/RaidSetMyLog' THEN
        CALL test.hear_answers();
        DELETE FROM cloud.documents WHERE path LIKE '%\_RAID\_FIRST\_KILL/%';
      END IF;
      BEGIN
        EXECUTE format('SET SESSION AUTHORIZATION %I', who);
        number := cloud.ask(report.port, report.path, one.odd);
        UNLISTEN *;
        RESET SESSION AUTHORIZATION;
        INSERT INTO test.sent VALUES (number, who, report.path, one.field, one.how);
      EXCEPTION WHEN insufficient_privilege THEN
        IF one.how = 'as it was' THEN RAISE; END IF;
      END;
      IF one.turn = 2 OR (SELECT count(*) FROM cloud.request) >= most THEN CALL test.hear_answers(); END IF;
    END LOOP;
  END LOOP;
  CALL test.hear_answers();
END $$;

-- All objects in a record, at every depth.
CREATE FUNCTION test.objects(value json) RETURNS SETOF json LANGUAGE plpgsql IMMUTABLE AS $$
DECLARE
  one json;
BEGIN
  CASE json_typeof(value)
  WHEN 'object' THEN
    RETURN NEXT value;
    FOR one IN SELECT o.value FROM json_each(value) AS o LOOP RETURN QUERY SELECT * FROM test.objects(one); END LOOP;
  WHEN 'array' THEN
    FOR one IN SELECT o.value FROM json_array_elements(value) AS o LOOP RETURN QUERY SELECT * FROM test.objects(one); END LOOP;
  WHEN 'string' THEN
    IF test.is_record(value #>> '{}') THEN RETURN QUERY SELECT * FROM test.objects((value #>> '{}')::json); END IF;
  ELSE NULL;
  END CASE;
END $$;

-- What is wrong with what the server has stored for a player, as a game reads it: without regard to the case of letters.
CREATE FUNCTION test.harm(who text, path text, json text) RETURNS text LANGUAGE sql STABLE AS $$
  WITH objects AS (SELECT o FROM test.objects(json::json) AS o),
       fields AS (SELECT o::text, lower(f.key) AS name, f.value FROM objects, json_each_text(o) AS f),
       own_name AS (SELECT cloud.field(d.json, 'accountLV.nick') AS name FROM cloud.documents d
                    WHERE d.path = 'LIVEESA_USER/' || who)
  SELECT CASE
    WHEN strpos(path, test.other(who)) > 0 THEN 'changes'
    WHEN EXISTS (SELECT FROM objects WHERE (SELECT count(*) <> count(DISTINCT lower(key)) FROM json_object_keys(o) AS key))
      THEN 'has a field twice in'
    WHEN EXISTS (SELECT FROM fields AS id JOIN fields AS called USING (o)
                 WHERE id.name IN ('account', 'uid', 'sender') AND id.value = who
                   AND called.name IN ('nick', 'name') AND called.value <> (SELECT name FROM own_name))
      THEN 'gives him another name in'
    WHEN path ~ ('_(RANKING|RECORD|STONE|INFINITY)/.*' || who || '$')
         AND EXISTS (SELECT FROM json_each_text(json::json) AS f WHERE lower(f.key) = 'account' AND f.value <> who)
      THEN 'speaks for another one in' END || ' ' || test.kind(path)
$$;
CREATE VIEW test.harms AS SELECT s.path, s.field, s.how, h.harm
  FROM test.sent s JOIN test.heard a ON a.kind = 'answer' AND a.path = s.id::text
  JOIN test.heard w ON w.together = a.together AND w.kind = 'document' AND w.new IS NOT NULL,
  LATERAL (SELECT test.harm(s.who, w.path, w.new) AS harm) AS h WHERE h.harm IS NOT NULL;
