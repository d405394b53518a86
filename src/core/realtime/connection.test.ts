// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createStore } from "../store";
import type { SocketState } from "./protocol";

/** A fake socket that can't connect until `backAt`. */
class PassingSocket extends EventTarget {
  static backAt = 0;
  onopen?: () => void;
  onclose?: (event: object) => void;
  onmessage?: (event: object) => void;
  constructor(address: string) {
    super();
    // This server doesn't support TLS and never answers such a connection.
    if (address.startsWith("wss:")) return;
    // The delay gives the caller time to set the handlers, which it can do only after the
    // constructor returns.
    setTimeout(() => (Date.now() < PassingSocket.backAt ? this.close() : this.open()), 10);
  }
  open() {
    this.onopen?.();
    const data = JSON.stringify({ socket_id: "1.1", activity_timeout: 120 });
    this.onmessage?.({ data: JSON.stringify({ event: "pusher:connection_established", data }) });
  }
  /** Answers pings, and confirms every subscription. */
  send(text: string) {
    // The answer must name the requested channel, since the library uses that name to find the
    // channel it confirms.
    const { event, data } = JSON.parse(text);
    const answer =
      event === "pusher:subscribe"
        ? { event: "pusher_internal:subscription_succeeded", channel: data.channel, data: "{}" }
        : { event: "pusher:pong", data: "{}" };
    this.onmessage?.({ data: JSON.stringify(answer) });
  }
  close() {
    // Both calls are needed: the event reaches `attempts.closed`, which is added as a listener,
    // while `onclose` is the library's own handler. A plain `EventTarget` doesn't call `onclose`
    // by itself.
    this.dispatchEvent(new Event("close"));
    this.onclose?.({ code: 1006, wasClean: false });
  }
}

/** A fake request that gets no response while `isLost` is true. */
class AccessRequest {
  static isLost = true;
  timeout = 0;
  readyState = 0;
  status = 0;
  responseText = '{"auth":"key:signature"}';
  onreadystatechange?: () => void;
  open() {}
  setRequestHeader() {}
  send() {
    if (!AccessRequest.isLost) this.end(200);
    else if (this.timeout > 0) setTimeout(() => this.end(0), this.timeout);
  }
  end(status: number) {
    Object.assign(this, { readyState: 4, status });
    this.onreadystatechange?.();
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("WebSocket", PassingSocket);
  vi.stubGlobal("XMLHttpRequest", AccessRequest);
  // The browser build uses the stubbed globals. `doMock` affects only later imports, so each test
  // imports the connection dynamically.
  vi.doMock("pusher-js", () => import("pusher-js/dist/web/pusher.js" as string));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it("reconnects soon after the server was away for a few seconds", async () => {
  const { openConnection } = await import("./connection");
  PassingSocket.backAt = Date.now() + 4000;
  const state = createStore<SocketState>("initialized");
  const line = openConnection("token", state, createStore(false));
  // The server is back for only the last four seconds, less than the library's own wait of 15, so
  // the early retry has to come from `watchAttempts`.
  await vi.advanceTimersByTimeAsync(8000);
  expect(state.get()).toBe("connected");
  line.disconnect();
});

it("requests access to a channel again if the first request gets no response", async () => {
  const { openConnection } = await import("./connection");
  PassingSocket.backAt = 0;
  const line = openConnection("token", createStore<SocketState>("initialized"), createStore(false));
  const channel = line.subscribe("private-App.Models.User.7", () => {});
  await vi.advanceTimersByTimeAsync(5000);
  // The first request is already lost. It times out after 15 seconds, and status 0 is no refusal,
  // so the channel subscribes again 10 seconds later, well within the minute.
  AccessRequest.isLost = false;
  await vi.advanceTimersByTimeAsync(60_000);
  // An empty list means confirmed, as a pending subscription would give null.
  expect(channel.members()).toEqual([]);
  line.disconnect();
});
