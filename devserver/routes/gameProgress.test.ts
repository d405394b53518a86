import { afterAll, beforeAll, expect, test } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;

beforeAll(async () => {
  server = await startTestServer();
});

afterAll(() => server.close());

test("a save based on an outdated revision is refused with the newest save", async () => {
  const { token, publicId } = await server.signIn();
  const slot = "tarnivo.bot.chess.2";
  const put = (base: number, save: string) =>
    server.call("PUT", "/api/me/game-progress", { slot, base, save }, token);

  const { revision } = (await put(0, "phone")).data;
  expect(revision).toBeGreaterThan(0);
  expect(await put(0, "tablet")).toMatchObject({
    status: 409,
    data: { conflict: "phone", revision },
  });
  const next = (await put(revision, "tablet")).data.revision;

  const read = async (after: number) =>
    (await server.call("GET", `/api/me/game-progress?after=${after}`, undefined, token)).data;
  const saves = [{ slot, revision: next, save: "tablet" }];
  expect(await read(revision)).toEqual({ owner: publicId, saves, more: false });
  expect(await read(next)).toEqual({ owner: publicId, saves: [], more: false });
});
