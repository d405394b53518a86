import { describe, expect, it } from "vitest";
import { createManualClock, settle } from "../manualClock";
import { createConnectivityProbe } from "./connectivityProbe";

/** A page whose network the test turns on and off. Records every probe with its time. */
function createPage({ online = true } = {}) {
  const clock = createManualClock();
  const page = { online, visible: true, server: true, hanging: false };
  const sent: string[] = [];
  const probe = createConnectivityProbe({
    clock,
    browserOnline: () => page.online,
    visible: () => page.visible,
    reach(mode, signal) {
      sent.push(`${mode}@${clock.now()}`);
      if (page.hanging) {
        return new Promise((_, reject) => signal.addEventListener("abort", () => reject()));
      }
      return page.server ? Promise.resolve() : Promise.reject(new Error("no line"));
    },
    raiseReachable: () => probe.serverAnswered(),
  });
  const isOffline = () => probe.state.get().offline;
  return { page, clock, sent, probe, isOffline };
}

describe("detecting that the server can't be reached", () => {
  it("is offline after two failed probes, and retries at growing intervals", async () => {
    const { page, clock, sent, probe, isOffline } = createPage();
    page.server = false;
    probe.requestFailed();
    probe.requestFailed();
    await clock.advance(4100);
    expect(isOffline()).toBe(false);
    await clock.advance(100);
    expect(isOffline()).toBe(true);
    expect(sent.splice(0)).toEqual(["suspect@0", "confirm@3600"]);

    await clock.advance(75_000);
    // Each wait of 1, 3, 5, 10, 20 and 30 s begins when the last failure has settled.
    expect(sent.splice(0)).toEqual(
      [5200, 8800, 14_400, 25_000, 45_600, 76_200].map((at) => `recover@${at}`),
    );
    page.server = true;
    await clock.advance(30_000);
    expect(isOffline()).toBe(false);
    expect(sent).toHaveLength(1);
  });

  it("counts a probe without a response as failed", async () => {
    const { page, clock, probe, isOffline } = createPage();
    page.hanging = true;
    probe.requestFailed();
    await clock.advance(8000 + 600 + 3000 + 8000);
    expect(isOffline()).toBe(false);
    await clock.advance(600);
    expect(isOffline()).toBe(true);
  });

  it("ignores failures from before the phone was put away", async () => {
    const { page, clock, sent, probe, isOffline } = createPage();
    page.server = false;
    probe.requestFailed();
    await clock.advance(1000);
    page.visible = false;
    await clock.advance(60_000);
    page.visible = true;
    probe.becameVisible();
    await clock.advance(60_000);
    expect(isOffline()).toBe(false);
    expect(sent).toEqual(["suspect@0"]);
  });
});

describe("coming back online", () => {
  it("pauses while hidden, and starts with short intervals when visible again", async () => {
    const { page, clock, sent, probe } = createPage({ online: false });
    page.server = false;
    page.online = true;
    probe.browserCameOnline();
    await clock.advance(20_000);
    page.visible = false;
    await clock.advance(300_000);
    sent.length = 0;
    page.visible = true;
    probe.becameVisible();
    await clock.advance(1000);
    expect(sent).toHaveLength(1);
  });

  it("trusts an answered request immediately, even while a probe is running", async () => {
    const { page, clock, sent, probe, isOffline } = createPage();
    page.server = false;
    probe.requestFailed();
    await clock.advance(4200);
    page.hanging = true;
    await clock.advance(1000);
    expect(isOffline()).toBe(true);
    sent.length = 0;
    probe.serverAnswered();
    expect(isOffline()).toBe(false);
    expect(sent).toEqual(["recover@5200"]);
    await clock.advance(60_000);
    expect(isOffline()).toBe(false);
    expect(sent).toHaveLength(1);
  });

  it("follows the browser's online and offline events", async () => {
    const { page, probe, isOffline } = createPage();
    page.online = false;
    probe.browserWentOffline();
    probe.serverAnswered();
    expect(isOffline()).toBe(true);
    page.online = true;
    probe.browserCameOnline();
    expect(probe.state.get()).toEqual({ offline: true, probing: true });
    await settle();
    expect(isOffline()).toBe(false);
  });
});
