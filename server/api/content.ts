import { Hono } from "hono";
import { SERVICE_PROVIDERS } from "../data/service-providers";
import { Refusal } from "../refusal";
import { addressOfService, type Service, type SignedIn } from "./context";

export function content({ url }: Service) {
  return new Hono<SignedIn>()
    .get("/content/service-providers", (c) =>
      c.json({
        service_providers: SERVICE_PROVIDERS.map((provider) => ({
          ...provider,
          logo: { url: `${addressOfService(c, url)}/logos/${provider.id}.svg` },
        })),
      }),
    )
    .post("/content/proxy/graphql", () => {
      throw new Refusal(501, "content_query_not_supported_error");
    });
}
