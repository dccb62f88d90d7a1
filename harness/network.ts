import { type AddressInfo, connect, createServer, type Socket } from "node:net";
import { wait } from "#/packages/core/wait";

type Side = "phone" | "service";

interface Way extends Record<Side, Socket> {
  /** Whether data still arrives at each side. */
  reaches: Record<Side, boolean>;
}

/**
 * A proxy with which a test disturbs the network: the phone connects to `address` in place of the service's own. As in
 * real networks, most connections break without either side being told.
 */
export async function startNetwork(serviceAddress: string) {
  const { hostname, port } = new URL(serviceAddress);
  const ways = new Set<Way>();
  let isCut = false;
  let delayMs = 0;
  let unanswered: string | undefined;

  function carry(way: Way, to: Side): void {
    const from = way[to === "phone" ? "service" : "phone"];
    // On a slow network, opening the connection would take a round trip before the first data.
    let last = wait(to === "service" ? 2 * delayMs : 0);
    const deliver = (run: () => void) => {
      const due = delayMs && new Promise((done) => setTimeout(done, delayMs));
      last = Promise.all([last, due]).then(() => {
        if (way.reaches[to]) run();
      });
    };
    from.on("data", (data) => {
      if (to === "service" && unanswered && data.includes(unanswered)) {
        unanswered = undefined;
        way.reaches.phone = false;
      }
      deliver(() => way[to].write(data));
    });
    from.on("close", () => deliver(() => way[to].destroy()));
    from.on("error", () => {});
  }

  function breakAll(): void {
    for (const { phone, service } of ways) {
      phone.destroy();
      service.destroy();
    }
    ways.clear();
  }

  const server = createServer((phone) => {
    if (isCut) return phone.destroy();
    const way = { phone, service: connect(Number(port), hostname), reaches: { phone: true, service: true } };
    ways.add(way);
    phone.on("close", () => ways.delete(way));
    carry(way, "phone");
    carry(way, "service");
  });
  await new Promise<void>((done) => server.listen(0, done));

  return {
    address: `http://localhost:${(server.address() as AddressInfo).port}`,
    /** Breaks all connections and refuses new ones until `mend`. */
    cut(): void {
      isCut = true;
      breakAll();
    },
    mend(): void {
      isCut = false;
    },
    /** Open connections stop carrying data to these sides, by default to both, but aren't closed. New ones work. */
    silence(...sides: Side[]): void {
      for (const { reaches } of ways)
        for (const side of sides.length > 0 ? sides : (["phone", "service"] as const)) reaches[side] = false;
    },
    /** The next request that contains this text arrives, but its answer gets lost. */
    loseAnswerTo(request: string): void {
      unanswered = request;
    },
    /** Delays all data by this time. */
    slow(ms: number): void {
      delayMs = ms;
    },
    close(): void {
      breakAll();
      server.close();
    },
  };
}

export type Network = Awaited<ReturnType<typeof startNetwork>>;
