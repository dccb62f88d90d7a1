// @vitest-environment jsdom
import { render, renderHook, screen, waitFor } from "@testing-library/react";
import { beforeEach, expect, test, vi } from "vitest";
import { openNodeDatabase } from "#/src/platform/sqlite/node";
import { getCanonicalDatabaseDirectory } from "./directory";
import { DatabaseProvider, useDbRepos } from "./provider";

const openDatabase = vi.hoisted(() => vi.fn());
vi.mock("#/src/platform/sqlite", () => ({ openDatabase, defaultDatabaseDirectory: "/app/files/SQLite/" }));

beforeEach(() => {
  for (const level of ["info", "warn", "error"] as const)
    vi.spyOn(console, level).mockImplementation(() => {});
});

function Listing() {
  const { ready } = useDbRepos();
  return <p>{ready ? "ready" : "waiting"}</p>;
}

test("screens are drawn at once and told when both files are ready", async () => {
  openDatabase.mockImplementation(() => openNodeDatabase(":memory:"));
  render(
    <DatabaseProvider>
      <Listing />
    </DatabaseProvider>,
  );
  screen.getByText("waiting");
  await waitFor(() => screen.getByText("ready"));
  expect(openDatabase.mock.calls).toEqual([
    ["data.db", "/app/databases"],
    ["live-transcribe.db", "/app/databases"],
  ]);
});

test("a file that can't be opened leaves the rest of the app working", async () => {
  const closed = () => Promise.reject(new Error("unable to open database file"));
  openDatabase.mockImplementation((name: string) =>
    name === "data.db"
      ? {
          getAllAsync: closed,
          getFirstAsync: closed,
          runAsync: closed,
          execAsync: closed,
          withTransaction: closed,
        }
      : openNodeDatabase(":memory:"),
  );
  const { result } = renderHook(useDbRepos, { wrapper: DatabaseProvider });
  await waitFor(() => expect(result.current.ready).toBe(true));
  await expect(result.current.callsRepo.getById("a")).rejects.toThrow("unable to open database file");
  expect(await result.current.ltSessionsRepo.countByUser("ann")).toBe(0);
});

test("the repositories belong to the provider", () => {
  expect(() => renderHook(useDbRepos)).toThrow("useDbRepos must be used within <DatabaseProvider>");
});

test.each([
  ["android", "/data/user/0/app/files/SQLite/", "/data/user/0/app/databases"],
  ["ios", "/var/app/Documents/SQLite", "/var/app/Library"],
  ["android", "/elsewhere", undefined],
  ["web", "/files/SQLite", undefined],
  ["android", null, undefined],
])("on %s the files of %s go to %s", (platform, defaultDirectory, expected) => {
  expect(getCanonicalDatabaseDirectory({ platform, defaultDirectory })).toBe(expected);
});
