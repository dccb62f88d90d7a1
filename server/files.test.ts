import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import path from "node:path";
import { brotliDecompressSync, gunzipSync } from "node:zlib";
import { afterAll, expect, it } from "vitest";
import { webApp } from "./files";
import { precompress } from "./precompress";

const folder = mkdtempSync(path.join(tmpdir(), "mavu-files-"));
const script = "console.log('a word said again and again');\n".repeat(200);
mkdirSync(path.join(folder, "_expo/static/js"), { recursive: true });
writeFileSync(path.join(folder, "_expo/static/js/app-1.js"), script);
writeFileSync(path.join(folder, "index.html"), "<html>".repeat(500));
afterAll(() => rmSync(folder, { recursive: true }));

it.each([
  ["br", "gzip, deflate, br, zstd", brotliDecompressSync],
  ["gzip", "gzip", gunzipSync],
  [null, "identity", (file: Buffer) => file],
])("sends the app's scripts as %s to who accepts %s", async (encoding, accepted, decode) => {
  await precompress(folder);
  const answer = await webApp(folder).request("/_expo/static/js/app-1.js", {
    headers: { "Accept-Encoding": accepted },
  });
  expect(answer.headers.get("Content-Encoding")).toBe(encoding);
  expect(answer.headers.get("Content-Type")).toMatch(/javascript/);
  expect(answer.headers.get("Cache-Control")).toContain("immutable");
  const body = Buffer.from(await answer.arrayBuffer());
  expect(Number(answer.headers.get("Content-Length"))).toBe(body.length);
  expect(decode(body).toString()).toBe(script);
  if (encoding) expect(body.length).toBeLessThan(script.length / 10);
});

it("sends the page as it is now, since its name stays the same from build to build", async () => {
  await precompress(folder);
  writeFileSync(path.join(folder, "index.html"), "<html>new</html>");
  const headers = { Accept: "text/html", "Accept-Encoding": "br" };
  for (const path of ["/recents", "/", "/index.html", "/assets/of-last-time"]) {
    const answer = await webApp(folder).request(path, { headers });
    expect(await answer.text()).toBe("<html>new</html>");
    expect(answer.headers.get("Cache-Control")).toBe("no-cache");
  }
});
