import { createAuth } from "./auth.ts";
import { openDatabase } from "./database.ts";
import { reset } from "./seed.ts";

const folder = process.env.DATA ?? ".local/service";
const db = openDatabase(folder);
await createAuth({ db, folder, url: "http://localhost", secret: process.env.AUTH_SECRET, say: () => {} });
reset(db);
db.close();
console.log("The service's data is fresh again.");
