import { type AddressInfo, connect, createServer, type Socket } from "node:net";
import { wait } from "#/packages/core/wait";

type Side = "phone" | "service";

interface Way extends Record<Side, Socket> {
  /** Which side still gets anything. */
  reaches: Record<Side, boolean>;
}

/**
 * The network between a phone and the service, in the hands of a test: the phone takes `address` for the service's.
 * Connections break as they do on the road, mostly without either side being told.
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
    /** Every connection breaks, and none can be opened. */
    cut(): void {
      isCut = true;
      breakAll();
    },
    mend(): void {
      isCut = false;
    },
    /** Open connections carry nothing any more to that side, or to both, and nobody is told. New ones work. */
    silence(...sides: Side[]): void {
      for (const { reaches } of ways)
        for (const side of sides.length > 0 ? sides : (["phone", "service"] as const)) reaches[side] = false;
    },
    /** The next request that says this arrives, but its answer gets lost. */
    loseAnswerTo(request: string): void {
      unanswered = request;
    },
    /** Everything arrives that much later. */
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
