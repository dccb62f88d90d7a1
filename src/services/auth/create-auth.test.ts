// @vitest-environment jsdom
import { renderHook, waitFor } from "@testing-library/react";
import { expect, test } from "vitest";
import { createAuth } from "./create-auth";

test("a session that getSession finds is also given to useSession", async () => {
  // The fetch below reads this variable at every call, so assigning it later changes what the
  // service answers.
  let session: object | null = null;
  const client = createAuth({
    baseURL: "https://auth.test/api/auth",
    fetchOptions: { customFetchImpl: async () => Response.json(session) },
  });
  const { result } = renderHook(() => client.useSession());
  await waitFor(() => expect(result.current).toMatchObject({ data: null, isPending: false }));

  session = { user: { id: "former" }, session: { token: "t" } };
  // The hook doesn't ask by itself after the change; it learns of the new user because the client
  // listens for requests to "/get-session".
  await client.getSession();
  await waitFor(() => expect(result.current.data?.user.id).toBe("former"));
});
