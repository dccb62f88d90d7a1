import { chmodSync, mkdirSync } from "node:fs";
import { join } from "node:path";
import Database from "better-sqlite3";

export type Db = Database.Database;

/**
 * New columns are also added to existing databases. For this, each stands on a line of its own, has a default if it is
 * NOT NULL, and has an index in place of UNIQUE.
 */
const SCHEMA = `
CREATE TABLE IF NOT EXISTS profile (
  id TEXT PRIMARY KEY,
  auth_id TEXT NOT NULL UNIQUE,
  personal_number TEXT NOT NULL,
  country_code TEXT NOT NULL,
  quendo_number TEXT NOT NULL DEFAULT '',
  name TEXT NOT NULL DEFAULT '',
  is_name_valid INTEGER NOT NULL DEFAULT 0,
  email TEXT NOT NULL DEFAULT '',
  is_email_valid INTEGER NOT NULL DEFAULT 0,
  date_of_birth TEXT NOT NULL DEFAULT '0001-01-01',
  ssn TEXT NOT NULL DEFAULT '',
  suspended INTEGER NOT NULL DEFAULT 0,
  suspension_reason TEXT NOT NULL DEFAULT '',
  bypass_block INTEGER NOT NULL DEFAULT 0,
  settings TEXT NOT NULL DEFAULT '{}',
  address TEXT,
  location TEXT,
  carriers TEXT NOT NULL DEFAULT '[]',
  campaign TEXT NOT NULL DEFAULT '{}'
);
CREATE INDEX IF NOT EXISTS profile_by_personal_number ON profile (personal_number);
CREATE INDEX IF NOT EXISTS profile_by_quendo_number ON profile (quendo_number);
CREATE TABLE IF NOT EXISTS call (
  call_sid TEXT PRIMARY KEY,
  profile_id TEXT NOT NULL REFERENCES profile(id) ON DELETE CASCADE,
  phone_number TEXT NOT NULL,
  phone_tag TEXT,
  direction TEXT NOT NULL,
  start_time TEXT NOT NULL,
  duration INTEGER NOT NULL DEFAULT 0,
  accepted_duration INTEGER,
  missed_call INTEGER NOT NULL DEFAULT 0,
  spam INTEGER NOT NULL DEFAULT 0,
  valid_forwarding INTEGER NOT NULL DEFAULT 0,
  other_side_city TEXT,
  other_side_state TEXT,
  other_side_country TEXT,
  suggested_service_type TEXT,
  vote INTEGER,
  feedback TEXT,
  deleted INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX IF NOT EXISTS call_by_profile ON call (profile_id, start_time DESC);
CREATE INDEX IF NOT EXISTS answered_call ON call (profile_id) WHERE accepted_duration > 0;
CREATE TABLE IF NOT EXISTS voicemail (
  id TEXT PRIMARY KEY,
  profile_id TEXT NOT NULL REFERENCES profile(id) ON DELETE CASCADE,
  from_number TEXT NOT NULL,
  created_at TEXT NOT NULL,
  updated_at TEXT NOT NULL,
  duration INTEGER NOT NULL,
  read INTEGER NOT NULL DEFAULT 0,
  recording_id TEXT NOT NULL DEFAULT '',
  rating TEXT NOT NULL DEFAULT '',
  transcription_text TEXT NOT NULL DEFAULT '',
  transcription_status TEXT NOT NULL DEFAULT 'completed',
  pending_requests INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX IF NOT EXISTS voicemail_by_profile ON voicemail (profile_id, created_at DESC);
CREATE TABLE IF NOT EXISTS forwarding (
  profile_id TEXT PRIMARY KEY REFERENCES profile(id) ON DELETE CASCADE,
  to_number TEXT NOT NULL
);
CREATE TABLE IF NOT EXISTS blocked_number (
  profile_id TEXT NOT NULL REFERENCES profile(id) ON DELETE CASCADE,
  phone_number TEXT NOT NULL,
  PRIMARY KEY (profile_id, phone_number)
);
CREATE TABLE IF NOT EXISTS consent (
  profile_id TEXT NOT NULL REFERENCES profile(id) ON DELETE CASCADE,
  form_id TEXT NOT NULL,
  signature_name TEXT,
  accepted_at TEXT,
  withdrew INTEGER NOT NULL DEFAULT 0,
  created_at TEXT NOT NULL,
  PRIMARY KEY (profile_id, form_id)
);
CREATE TABLE IF NOT EXISTS porting_request (
  profile_id TEXT PRIMARY KEY REFERENCES profile(id) ON DELETE CASCADE,
  id TEXT NOT NULL UNIQUE,
  form_id TEXT NOT NULL,
  provider TEXT NOT NULL,
  phone_number TEXT NOT NULL
);
CREATE TABLE IF NOT EXISTS device (
  device_uid TEXT PRIMARY KEY,
  profile_id TEXT REFERENCES profile(id) ON DELETE SET NULL,
  record TEXT NOT NULL DEFAULT '{}',
  blocked INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX IF NOT EXISTS device_by_profile ON device (profile_id);
CREATE INDEX IF NOT EXISTS device_by_push_token ON device (json_extract(record, '$.fcm_token'));
-- A device that has lost its user keeps no data, and is deleted unless it is blocked.
CREATE TRIGGER IF NOT EXISTS forget_device AFTER UPDATE OF profile_id ON device WHEN new.profile_id IS NULL BEGIN
  DELETE FROM device WHERE device_uid = new.device_uid AND blocked = 0;
  UPDATE device SET record = '{}' WHERE device_uid = new.device_uid;
END;
CREATE TABLE IF NOT EXISTS contact (
  profile_id TEXT NOT NULL REFERENCES profile(id) ON DELETE CASCADE,
  phone_number TEXT NOT NULL,
  name TEXT NOT NULL DEFAULT '',
  favorite INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY (profile_id, phone_number)
);
CREATE TABLE IF NOT EXISTS support_message (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  profile_id TEXT NOT NULL REFERENCES profile(id) ON DELETE CASCADE,
  author TEXT NOT NULL,
  text TEXT NOT NULL
);
CREATE INDEX IF NOT EXISTS support_message_by_profile ON support_message (profile_id, id);
CREATE TABLE IF NOT EXISTS record (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  kind TEXT NOT NULL,
  at TEXT NOT NULL,
  body TEXT NOT NULL,
  profile_id TEXT REFERENCES profile(id) ON DELETE CASCADE
);
CREATE INDEX IF NOT EXISTS record_by_kind ON record (kind, id);
CREATE INDEX IF NOT EXISTS record_by_profile ON record (profile_id);
CREATE TABLE IF NOT EXISTS session_of_deleted_user (
  token TEXT PRIMARY KEY,
  expires_at TEXT NOT NULL
);
`;

function addColumns(db: Db): void {
  for (const [, table, columns = ""] of SCHEMA.matchAll(/^CREATE TABLE IF NOT EXISTS (\w+) \((.+?)^\);/gms)) {
    const known = db.prepare("SELECT name FROM pragma_table_info(?)").pluck().all(table);
    if (known.length === 0) continue;
    for (const [, column, name] of columns.matchAll(/^ {2}(([a-z]\w*) .+?),?$/gm))
      if (!known.includes(name)) db.exec(`ALTER TABLE ${table} ADD COLUMN ${column}`);
  }
}

/** For what a call saves: on a full disk this is lost, but the call goes on. */
export function tryToWrite<Result>(write: () => Result): Result | undefined {
  try {
    return write();
  } catch (error) {
    console.error("Not written:", error);
    return undefined;
  }
}

export function openDatabase(folder: string): Db {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const file = join(folder, "service.sqlite");
  const db = new Database(file);
  // SQLite gives the files beside it the same mode.
  chmodSync(file, 0o600);
  db.pragma("journal_mode = WAL");
  db.pragma("foreign_keys = ON");
  // Deleted data is also overwritten in the file.
  db.pragma("secure_delete = ON");
  addColumns(db);
  db.exec(SCHEMA);
  return db;
}
