// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, onTestFinished } from "vitest";
import { ConnectivityContext } from "@/core/connection/connectivityContext";
import { heldSideways } from "@/core/heldSideways";
import { GuestGateContext } from "@/navigation/guestGate";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext } from "@/navigation/router";
import { BackButton } from "./BackButton";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const gate = { open() {}, stops: (address: string) => address === "/settings/profile" };

/** Presses the browser's Back button on the last of these screens. Returns the screen after it. */
async function backFrom(addresses: string[]): Promise<string> {
  const history = createMemoryHistory("/");
  for (const address of addresses) history.push(address);
  const root = createRoot(document.createElement("div"));
  await act(async () =>
    root.render(
      <ConnectivityContext value={{ offline: true, probing: false, retry() {} }}>
        <HistoryContext value={history}>
          <GuestGateContext value={gate}>
            <BackButton />
          </GuestGateContext>
        </HistoryContext>
      </ConnectivityContext>,
    ),
  );
  window.dispatchEvent(new PopStateEvent("popstate", { state: "tarnivo.spare" }));
  await act(async () => root.unmount());
  return history.current().location.pathname;
}

it.each([
  [["/profile", "/settings", "/settings/help"], "/settings"],
  [["/profile", "/friends"], "/profile"],
  [["/friends", "/g/chess/bot"], "/"],
])(
  "offline, Back leads from %j to %s, the same as online if that screen works offline",
  async (addresses, back) => expect(await backFrom(addresses)).toBe(back),
);

it("skips screens on which a guest would have to sign in", async () => {
  expect(await backFrom(["/settings", "/settings/profile", "/login"])).toBe("/settings");
});

it("does nothing behind the notice to turn the phone", async () => {
  heldSideways.set(true);
  onTestFinished(() => heldSideways.set(false));
  expect(await backFrom(["/profile", "/friends"])).toBe("/friends");
});
