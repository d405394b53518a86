// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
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
    setTimeout(() => (Date.now() < PassingSocket.backAt ? this.close() : this.open()), 10);
  }
  open() {
    this.onopen?.();
    const data = JSON.stringify({ socket_id: "1.1", activity_timeout: 120 });
    this.onmessage?.({ data: JSON.stringify({ event: "pusher:connection_established", data }) });
  }
  send() {}
  close() {
    this.dispatchEvent(new Event("close"));
    this.onclose?.({ code: 1006, wasClean: false });
  }
}

it("reconnects soon after the server was away for a few seconds", async () => {
  vi.useFakeTimers();
  vi.stubGlobal("WebSocket", PassingSocket);
  vi.doMock("pusher-js", () => import("pusher-js/dist/web/pusher.js" as string));
  const { openConnection } = await import("./connection");
  PassingSocket.backAt = Date.now() + 4000;
  const state = createStore<SocketState>("initialized");
  const line = openConnection("token", state, createStore(false));
  await vi.advanceTimersByTimeAsync(8000);
  expect(state.get()).toBe("connected");
  line.disconnect();
  vi.useRealTimers();
});
