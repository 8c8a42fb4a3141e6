-- Who has signed up and then never played leaves his place to others. Comes after cloud.sql and rights.sql.
SET client_min_messages = warning;
BEGIN;
SET LOCAL search_path = cloud;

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

-- Removes up to a hundred who have stored nothing for so long, and answers how many. The program of the operators does it every
-- minute; `./serve forget` does it at once.
DROP FUNCTION IF EXISTS forget_newcomers();
CREATE OR REPLACE FUNCTION forget_newcomers(away interval DEFAULT '1 day') RETURNS int LANGUAGE plpgsql AS $$
DECLARE
  one text;
  gone int := 0;
BEGIN
  FOR one IN SELECT p.id FROM cloud.player p WHERE greatest(p.since, p.wrote_at) < now() - away AND cloud.is_newcomer(p.id)
             ORDER BY random() LIMIT 100 LOOP
    BEGIN
      PERFORM pg_terminate_backend(pid) FROM pg_stat_activity WHERE usename = one;
      PERFORM cloud.leave_others(one, branch, '') FROM unnest(cloud.live_branches()) AS branch;
      DELETE FROM cloud.documents d USING unnest(cloud.live_branches()) AS branch, unnest(ARRAY['_USER/', '_BACKUP/', '_RANKING/']) AS kind
        WHERE d.path = branch || kind || one OR (d.path > branch || kind || one || '/' AND d.path < branch || kind || one || '0');
      DELETE FROM cloud.kept WHERE owner = one;
      DELETE FROM cloud.request WHERE player = one;
      DELETE FROM cloud.posted WHERE sender = one OR receiver = one;
      DELETE FROM cloud.deeds WHERE player = one;
      DELETE FROM cloud.player WHERE id = one;
      EXECUTE format('DROP OWNED BY %I', one);  -- a role on which something depends cannot go
      EXECUTE format('DROP ROLE %I', one);
      gone := gone + 1;
    EXCEPTION WHEN OTHERS THEN
      RAISE WARNING '% stays for now: %', one, sqlerrm;  -- and keeps nobody else here
    END;
  END LOOP;
  RETURN gone;
END $$;

-- For who comes back and finds the door shut: whether he is to sign up anew.
CREATE OR REPLACE FUNCTION knows(id text) RETURNS boolean LANGUAGE sql STABLE SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$ SELECT EXISTS (SELECT FROM player p WHERE p.id = knows.id) $$;

REVOKE ALL ON FUNCTION is_newcomer, forget_newcomers, knows FROM PUBLIC;
GRANT EXECUTE ON FUNCTION knows TO door;
COMMIT;
