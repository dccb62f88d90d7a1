import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, it } from "vitest";
import { type Db, openDatabase } from "./database";

interface Column {
  owner: string;
  name: string;
  pk: number;
  notnull: number;
  dflt_value: string | null;
}

const layoutOf = (db: Db) => ({
  columns: db
    .prepare<[], Column>(
      `SELECT owner.name AS owner, part.name, part.type, pk, "notnull", dflt_value, on_delete
       FROM sqlite_master AS owner, pragma_table_info(owner.name) AS part
       LEFT JOIN pragma_foreign_key_list(owner.name) ON "from" = part.name
       WHERE owner.type = 'table' AND owner.name <> 'sqlite_sequence' ORDER BY owner.name, part.name`,
    )
    .all(),
  others: db
    .prepare<[], { type: string; name: string }>(
      "SELECT type, name FROM sqlite_master WHERE type <> 'table' AND sql IS NOT NULL ORDER BY name",
    )
    .all(),
});

it("gives data from before the columns that are new since", () => {
  const folder = mkdtempSync(join(tmpdir(), "mavu-database-"));
  const former = openDatabase(folder);
  const layout = layoutOf(former);
  former.exec("INSERT INTO profile (id, auth_id, personal_number, country_code) VALUES ('a', 'b', '', '')");
  const user = former.prepare("SELECT * FROM profile").get();
  for (const { type, name } of layout.others) former.exec(`DROP ${type} ${name}`);
  for (const { owner, name, pk, notnull, dflt_value } of layout.columns)
    if (!pk && (!notnull || dflt_value !== null)) former.exec(`ALTER TABLE ${owner} DROP COLUMN ${name}`);
  former.close();

  const db = openDatabase(folder);
  expect(layoutOf(db)).toEqual(layout);
  expect(db.prepare("SELECT * FROM profile").get()).toEqual(user);
  db.close();
  rmSync(folder, { recursive: true });
});
