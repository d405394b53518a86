/*
 * Tests the support calls through a real test server, which starts before the test and is closed
 * after it. The test sends feedback as a guest, then fills a member's limit of open requests, and
 * lets time pass to see them resolved.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

test("members get a reply and can have three open requests; guests can only send feedback", async () => {
  const { token } = await server.signIn();
  const write = async (path: string, topic: string, message: string, by?: string) => {
    const request = { topic, subject: "  شطرنج ", message };
    const { status, data } = await server.call("POST", `/api/support/${path}`, request, by);
    // Gives the message of a refusal and otherwise the status, so that one comparison covers both
    // outcomes.
    return data?.message && status >= 400 ? data.message : status;
  };
  // An empty message is accepted for a game request, while the next line shows that a blank one is
  // refused for a bug.
  expect(await write("feedback", "game_request", "")).toBe(204);
  expect(await write("feedback", "bug", " ")).toBe("support.errors.empty");
  expect(await write("feedback", "account", "کمک")).toBe("support.errors.member_topic");

  // Has to come before the tickets are sent, because timeouts that were set earlier would stay
  // real. Only timeouts are replaced; the clock and the other timers go on as usual for the server
  // calls.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  for (let sent = 0; sent < 3; sent += 1) {
    expect(await write("tickets", "account", "کمک", token)).toBe(201);
  }
  expect(await write("tickets", "other", "کمک", token)).toBe("support.errors.too_many_open");
  vi.advanceTimersByTime(60_000);
  vi.useRealTimers();
  const { data } = await server.call("GET", "/api/support/tickets", undefined, token);
  // Resolved tickets stay in the list but no longer count as open. The subject has lost the spaces
  // that were sent around it.
  expect(data).toMatchObject({ open: 0, maxOpen: 3, tickets: [{ subject: "شطرنج" }, {}, {}] });
  const { id } = data.tickets[0];
  const shown = await server.call("GET", `/api/support/tickets/${id}`, undefined, token);
  expect(shown.data).toMatchObject({
    status: "resolved",
    resolution: expect.stringContaining("سلام"),
  });
});
