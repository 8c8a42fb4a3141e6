-- Who has signed up and then stored no account leaves his place to others. Comes after cloud.sql and rights.sql.
SET client_min_messages = warning;
BEGIN;
SET LOCAL search_path = cloud;

CREATE OR REPLACE FUNCTION is_newcomer(id text) RETURNS boolean LANGUAGE sql STABLE AS $$
  SELECT NOT EXISTS (SELECT FROM unnest(cloud.live_branches()) AS branch
                     JOIN cloud.documents d ON d.path = branch || '_USER/' || is_newcomer.id)
$$;

-- Removes those who have been here for a day. The program of the operators does it every minute.
CREATE OR REPLACE FUNCTION forget_newcomers() RETURNS void LANGUAGE plpgsql AS $$
DECLARE
  one text;
BEGIN
  FOR one IN SELECT p.id FROM cloud.player p WHERE p.since < now() - interval '1 day' AND cloud.is_newcomer(p.id)
             ORDER BY random() LIMIT 100 LOOP
    BEGIN
      PERFORM pg_terminate_backend(pid) FROM pg_stat_activity WHERE usename = one;
      DELETE FROM cloud.documents d USING unnest(cloud.live_branches()) AS branch
        WHERE d.path > branch || '_USER/' || one || '/' AND d.path < branch || '_USER/' || one || '0';
      DELETE FROM cloud.kept WHERE owner = one;
      DELETE FROM cloud.request WHERE player = one;
      DELETE FROM cloud.posted WHERE sender = one OR receiver = one;
      DELETE FROM cloud.deeds WHERE player = one;
      DELETE FROM cloud.player WHERE id = one;
      EXECUTE format('DROP OWNED BY %I', one);  -- a role on which something depends cannot go
      EXECUTE format('DROP ROLE %I', one);
    EXCEPTION WHEN OTHERS THEN
      RAISE WARNING '% stays for now: %', one, sqlerrm;  -- and keeps nobody else here
    END;
  END LOOP;
END $$;

-- For who comes back and finds the door shut: whether he is to sign up anew.
CREATE OR REPLACE FUNCTION knows(id text) RETURNS boolean LANGUAGE sql STABLE SECURITY DEFINER
  SET search_path = cloud, pg_temp AS $$ SELECT EXISTS (SELECT FROM player p WHERE p.id = knows.id) $$;

REVOKE ALL ON FUNCTION is_newcomer, forget_newcomers, knows FROM PUBLIC;
GRANT EXECUTE ON FUNCTION knows TO door;
COMMIT;
