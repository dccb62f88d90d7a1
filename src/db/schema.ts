export const DB_NAME = "data.db";
export const LT_DB_NAME = "live-transcribe.db";

export const TABLE = {
  calls: "calls",
  messages: "messages",
  voicemailTranscriptions: "voicemail_transcriptions",
  ltSessions: "lt_sessions",
  ltMessages: "lt_messages",
} as const;

/** Times are whole epoch seconds, flags are 0 or 1. A missing value is stored as null, a missing flag as 0. */
export interface CallRow {
  uid: string;
  /** The signed-in user who owns the call. */
  userUid: string;
  withNumber?: string | null;
  callSid?: string | null;
  startTime: number;
  endTime?: number | null;
  /** 1 when the call has a transcript to list. */
  transcriptsAvailable?: number;
  title?: string | null;
}

export interface CallMessageRow {
  uid: string;
  callUid: string;
  /** 1 for a line of keypad tones. */
  dtmf?: number;
  text?: string | null;
  /** Who sent the line; the owner of the call for a line without a sender. */
  userId: string;
  createdAt: number;
  /** The line's place in its transcript. Times don't tell it: the phone's clock may have been set back meanwhile. */
  position?: number | null;
}

export interface VoicemailTranscriptionRow {
  uid: string;
  userId: string;
  /** Null records that the voicemail could not be transcribed. */
  transcriptionText?: string | null;
}

export interface LtSessionRow {
  uid: string;
  title?: string | null;
  userId: string;
  createdAt: number;
}

export interface LtMessageRow {
  uid: string;
  sessionUid: string;
  text: string;
  userId: string;
  createdAt: number;
}

const DATA_SCHEMA_SQL = `
CREATE TABLE IF NOT EXISTS ${TABLE.calls} (
  uid TEXT PRIMARY KEY,
  userUid TEXT,
  withNumber TEXT,
  callSid TEXT,
  startTime INTEGER,
  endTime INTEGER,
  transcriptsAvailable INTEGER DEFAULT 0,
  title TEXT
);
CREATE TABLE IF NOT EXISTS ${TABLE.messages} (
  uid TEXT PRIMARY KEY,
  callUid TEXT,
  dtmf INTEGER,
  text TEXT,
  userId TEXT,
  createdAt INTEGER,
  position INTEGER,
  FOREIGN KEY (callUid) REFERENCES ${TABLE.calls}(uid)
);
CREATE TABLE IF NOT EXISTS ${TABLE.voicemailTranscriptions} (
  uid TEXT PRIMARY KEY,
  userId TEXT,
  transcriptionText TEXT
);`;

const DATA_INDEXES_SQL = `
CREATE INDEX IF NOT EXISTS idx_calls_user_time ON ${TABLE.calls}(userUid, startTime DESC);
CREATE INDEX IF NOT EXISTS idx_messages_call ON ${TABLE.messages}(callUid, createdAt ASC);
CREATE INDEX IF NOT EXISTS idx_voicemail_user ON ${TABLE.voicemailTranscriptions}(userId);`;

const LIVE_TRANSCRIBE_SCHEMA_SQL = `
CREATE TABLE IF NOT EXISTS ${TABLE.ltSessions} (
  uid TEXT PRIMARY KEY,
  title TEXT,
  userId TEXT,
  createdAt INTEGER
);
CREATE TABLE IF NOT EXISTS ${TABLE.ltMessages} (
  uid TEXT PRIMARY KEY,
  sessionUid TEXT,
  text TEXT,
  userId TEXT,
  createdAt INTEGER NOT NULL,
  FOREIGN KEY (sessionUid) REFERENCES ${TABLE.ltSessions}(uid)
);`;

const LIVE_TRANSCRIBE_INDEXES_SQL = `
CREATE INDEX IF NOT EXISTS idx_lt_sessions_user_time ON ${TABLE.ltSessions}(userId, createdAt DESC);
CREATE INDEX IF NOT EXISTS idx_lt_messages_session ON ${TABLE.ltMessages}(sessionUid, createdAt ASC);`;

export const DATA_INIT_SQL = `${DATA_SCHEMA_SQL}\n${DATA_INDEXES_SQL}`;
export const LIVE_TRANSCRIBE_INIT_SQL = `${LIVE_TRANSCRIBE_SCHEMA_SQL}\n${LIVE_TRANSCRIBE_INDEXES_SQL}`;

/** Not one transaction: if SQLite refuses a statement, those before it still hold. */
export const PRAGMAS = `
PRAGMA journal_mode = WAL;
PRAGMA foreign_keys = ON;
PRAGMA synchronous = NORMAL;
PRAGMA secure_delete = ON;`;
