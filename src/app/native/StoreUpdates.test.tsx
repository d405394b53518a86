// @vitest-environment happy-dom
import { act } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeAll, beforeEach, expect, it, vi } from "vitest";
import { raise, UPDATE_REQUIRED_EVENT } from "@/core/events";
import { loadNativeIdentity } from "@/core/native/nativeIdentity";
import { type NativeStoreOffer, setNativeStoreOffer } from "@/core/update/nativeStoreOffer";
import { loadTexts } from "@/i18n/texts";
import { holdTable } from "@/match/online/tableLock";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext } from "@/navigation/router";
import { readActiveTable } from "./ActiveTableResume";
import { StoreUpdates } from "./StoreUpdates";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

beforeAll(async () => {
  vi.stubGlobal("fetch", async () => new Response(null, { status: 204 }));
  const getIdentity = async () => ({ channel: "direct", versionCode: 15 });
  vi.stubGlobal("qebShell", {
    platform: "android",
    plugins: { QebDistribution: { getIdentity } },
  });
  await Promise.all([loadNativeIdentity(), loadTexts("appUpdate")]);
});

let root: Root;
beforeEach(() => {
  document.body.innerHTML = '<div id="root"></div>';
  root = createRoot(document.getElementById("root")!);
});
afterEach(() => act(() => root.unmount()));

/** Opens the application at a path. Returns what is shown above it. */
function open(path: string) {
  const locks: boolean[] = [];
  const go = (to: string) => {
    const history = createMemoryHistory(to);
    act(() =>
      root.render(
        <HistoryContext value={history}>
          <LocationContext value={history.current().location}>
            <StoreUpdates onLock={(locked) => locks.push(locked)} />
          </LocationContext>
        </HistoryContext>,
      ),
    );
  };
  go(path);
  const dialogs = () =>
    [...document.querySelectorAll('[role="dialog"]:not([data-state="closed"])')].map(
      (dialog) => dialog.querySelector("h1, h2")?.textContent,
    );
  return { go, dialogs, isLocked: () => locks.at(-1) };
}

const offer = (value: NativeStoreOffer) => act(() => setNativeStoreOffer(value));

it("doesn't interrupt a running match, refuses the next one, and then locks until the offer ends", async () => {
  const { dialogs, isLocked } = open("/g/chess/quick");
  const refuse = () => act(() => raise(UPDATE_REQUIRED_EVENT));
  let leave = await act(() => holdTable(false));
  refuse();
  expect([dialogs(), isLocked()]).toEqual([[], false]);

  act(leave);
  leave = await act(() => holdTable(true));
  refuse();
  expect(dialogs()).toEqual(["برای بازی آنلاین بعدی، Tarnivo را به‌روز کن"]);
  expect(isLocked()).toBe(false);

  act(leave);
  expect(dialogs()).toContain("برای بازی آنلاین، Tarnivo را به‌روز کن");
  expect(isLocked()).toBe(true);
  offer({ kind: "none" });
  expect(isLocked()).toBe(false);
});

it("announces a new version on the home screen until the notice is closed", () => {
  const { go, dialogs } = open("/games");
  const available = (code: number) =>
    offer({ kind: "available", channel: "direct", version: `${code}.0.0`, latestNative: code });
  available(16);
  expect(dialogs()).toEqual([]);
  go("/");
  expect(dialogs()).toHaveLength(1);
  const buttons = [...document.querySelectorAll("button")];
  act(() => buttons.find((button) => button.textContent === "فعلاً نه")!.click());
  offer({ kind: "none" });
  available(16);
  expect(dialogs()).toEqual([]);
  available(17);
  expect(dialogs()).toHaveLength(1);
});

it.each([
  [{ matchId: null }, { ok: true, value: null }],
  [
    { matchId: "7", gameId: "chess" },
    { ok: true, value: "chess" },
  ],
  [
    { matchId: "7", gameId: "nothing" },
    { ok: false, status: -1 },
  ],
  // A Wi-Fi login page answers instead of the server.
  [null, { ok: false, status: -1 }],
])("reads %j as %j", (data, outcome) => {
  expect(readActiveTable({ status: 200, ok: true, data })).toEqual(outcome);
});
