/*
 * Signs up three players at the development server, opens a page as one of them and lets the other
 * two send friend requests, one before and one after a server failure. Each WebSocket of the page
 * gets its own list of received messages, so the test can tell that an event came once, over the
 * newest connection, although the page shows it twice.
 */
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";
import { call as callPlatform } from "./players";

launchBrowser();

const url = inject("devUrl");
/** Longer than the longest delay between attempts to reconnect, which is 15 seconds. */
const MAX_RETRY_MS = 25_000;

const call = <Answer>(method: string, path: string, body?: object, token?: string) =>
  callPlatform<Answer>(method, path, body, token, url);

/**
 * Signs up with a code that this server returns in its answer, so no text message is needed. The
 * returned `befriend` acts as this player.
 */
async function newPlayer(phone: string) {
  const { dev_code: code } = await call<{ dev_code: string }>("POST", "/api/auth/otp/request", {
    phone,
  });
  const { token } = await call<{ token: string }>("POST", "/api/auth/otp/verify", { phone, code });
  const { publicId } = await call<{ publicId: string }>("GET", "/api/user", undefined, token);
  const befriend = (other: string) => call("POST", `/api/friends/${other}`, undefined, token);
  return { token, publicId, befriend };
}

it("all screens share one live connection, which reconnects after a server failure", async () => {
  const [sara, omid, kian] = await Promise.all(
    ["09120000051", "09120000052", "09120000053"].map(newPlayer),
  );
  const page = await openPhone("about:blank");
  /** Messages received by each live connection. */
  const connections: string[][] = [];
  // Has to listen before the page is opened, or the first connection would be missed.
  page.on("websocket", (socket) => {
    if (!socket.url().includes("/app/")) return;
    const frames: string[] = [];
    connections.push(frames);
    socket.on("framereceived", ({ payload }) => frames.push(String(payload)));
  });
  // Counts in the newest connection only. Before the first one it gives undefined, which keeps a
  // poll waiting.
  const heard = (words: string) =>
    connections.at(-1)?.filter((text) => text.includes(words)).length;
  const subscribed = () =>
    expect.poll(() => heard("subscription_succeeded"), { timeout: MAX_RETRY_MS }).toBe(1);
  // Puts the token in place before any script of the page runs, so it starts signed in.
  await page.context().addInitScript((token) => {
    localStorage.setItem("tarnivo.token", token);
  }, sara!.token);
  await page.goto(`${url}/e2e/pages/friends.html`);
  await subscribed();
  await omid!.befriend(sara!.publicId);
  await expect.poll(() => page.getByText(omid!.publicId).count()).toBe(2);
  expect(heard(omid!.publicId)).toBe(1);
  expect(connections).toHaveLength(1);

  await call("POST", "/__platform/down?seconds=3");
  // Failed attempts may count as connections too, so the number is left open.
  await expect.poll(() => connections.length).toBeGreaterThan(1);
  await subscribed();
  await kian!.befriend(sara!.publicId);
  await expect.poll(() => page.getByText(kian!.publicId).count()).toBe(2);
  expect(heard(kian!.publicId)).toBe(1);
});
