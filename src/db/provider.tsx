import { createContext, type ReactNode, use, useEffect, useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { defaultDatabaseDirectory, openDatabase } from "#/src/platform/sqlite";
import { getCanonicalDatabaseDirectory } from "./directory";
import { initDatabase } from "./init-database";
import { type CallsRepo, createCallsRepo } from "./repos/calls";
import {
  createLtMessagesRepo,
  createLtSessionsRepo,
  type LtMessagesRepo,
  type LtSessionsRepo,
} from "./repos/live-transcribe";
import { createMessagesRepo, type MessagesRepo } from "./repos/messages";
import { createVoicemailRepo, type VoicemailRepo } from "./repos/voicemail";
import { DB_NAME, LT_DB_NAME } from "./schema";

interface Repos {
  callsRepo: CallsRepo;
  messagesRepo: MessagesRepo;
  ltSessionsRepo: LtSessionsRepo;
  ltMessagesRepo: LtMessagesRepo;
  voicemailRepo: VoicemailRepo;
}

export interface DbRepos extends Repos {
  /** True once the migrations of both database files have run. Call no repository before. */
  ready: boolean;
  /** Resolves when `ready` turns true, also for work whose screen is closed by then. */
  whenReady: Promise<void>;
}

declare module "#/src/platform/phone" {
  interface PhoneControls {
    /** Set once `ready` is true. */
    database: Repos;
  }
}

const DbContext = createContext<DbRepos | null>(null);

function openDatabases() {
  const directory =
    getCanonicalDatabaseDirectory({ defaultDirectory: defaultDatabaseDirectory, platform: "android" }) ??
    defaultDatabaseDirectory ??
    undefined;
  const data = openDatabase(DB_NAME, directory);
  const liveTranscribe = openDatabase(LT_DB_NAME, directory);
  const repos: Repos = {
    callsRepo: createCallsRepo(data),
    messagesRepo: createMessagesRepo(data),
    ltSessionsRepo: createLtSessionsRepo(liveTranscribe),
    ltMessagesRepo: createLtMessagesRepo(liveTranscribe),
    voicemailRepo: createVoicemailRepo(data),
  };
  return { directory, data, liveTranscribe, repos };
}

function createReadiness() {
  let resolve = () => {};
  const promise = new Promise<void>((tell) => {
    resolve = tell;
  });
  return { promise, resolve };
}

export function DatabaseProvider({ children }: { children: ReactNode }) {
  const [{ directory, data, liveTranscribe, repos }] = useState(openDatabases);
  const [ready, setReady] = useState(false);
  const [{ promise: whenReady, resolve: tellReady }] = useState(createReadiness);

  useEffect(() => {
    let mounted = true;
    const initialize = async () => {
      // In this order: the last migration of the second file takes over rows that old builds stored in the first.
      await initDatabase(data, "data", directory);
      await initDatabase(liveTranscribe, "live-transcribe", directory);
      if (!mounted) return;
      getLogger("database").info("Database ready");
      if (HAS_PHONE_CONTROLS) exposeControls("database", repos);
      setReady(true);
      tellReady();
    };
    void initialize();
    return () => {
      mounted = false;
    };
  }, [data, liveTranscribe, directory, repos, tellReady]);

  return <DbContext value={{ ready, whenReady, ...repos }}>{children}</DbContext>;
}

export function useDbRepos(): DbRepos {
  const repos = use(DbContext);
  if (!repos) throw new Error("useDbRepos must be used within <DatabaseProvider>");
  return repos;
}
