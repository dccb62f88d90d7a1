import { mkdtempSync, rmSync } from "node:fs";
import { type AddressInfo, createServer } from "node:net";
import { tmpdir } from "node:os";
import path from "node:path";
import { startService } from "#/server/service";

/** A port for the service, which must know it before it listens: its sessions contain its address. */
export const findFreePort = () =>
  new Promise<number>((resolve, reject) => {
    const server = createServer().once("error", reject);
    server.listen(0, () => {
      const { port } = server.address() as AddressInfo;
      server.close(() => resolve(port));
    });
  });

/** Starts a service that forgets everything at the end, with a built app on the same address. */
export async function serveBuild(web: string | undefined, port: number): Promise<() => Promise<void>> {
  const folder = mkdtempSync(path.join(tmpdir(), "mavu-journeys-"));
  const service = await startService({ port, folder, web, code: "4242", development: true, say: () => {} });
  return async () => {
    await service.close();
    rmSync(folder, { recursive: true, force: true });
  };
}
