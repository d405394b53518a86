/*
 * Checks against a running server that the minimum version applies to joining a queue but not to
 * other calls, and not to callers without the native header.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

test("only Android applications below the minimum version are refused at online tables", async () => {
  const { token } = await server.signIn();
  await server.call("POST", "/__platform/android-update", { latest: 16, minOnline: 16 });
  // Gives the error message for a 426 and otherwise whether the call succeeded, so one value tells
  // both cases apart.
  const call = async (method: string, path: string, shell?: string) => {
    const headers = {
      "Content-Type": "application/json",
      Authorization: `Bearer ${token}`,
      ...(shell && { "X-Tarnivo-Native": shell }),
    };
    // `fetch` throws if a GET has a body.
    const body = method === "GET" ? undefined : '{"gameId":"chess"}';
    const answer = await fetch(`http://${server.host}/api${path}`, { method, headers, body });
    return answer.status === 426 ? (await answer.json()).message : answer.ok;
  };
  // Version 15 is below the minimum of 16; 16 itself is accepted.
  expect(await call("POST", "/matchmaking/queue", "direct/15")).toBe("appUpdate.errors.required");
  expect(await call("GET", "/party", "direct/15")).toBe(true);
  expect(await call("POST", "/matchmaking/queue", "direct/16")).toBe(true);
  expect(await call("POST", "/matchmaking/queue")).toBe(true);
});
