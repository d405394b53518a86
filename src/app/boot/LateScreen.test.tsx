// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, expect, it, vi } from "vitest";
import { isChunkLoadError } from "@/core/defer/chunkLoadError";
import { fetchLateModules } from "@/core/defer/lateModule";
import { latePart } from "@/core/defer/latePart";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { LateScreen } from "./LateScreen";

// React expects this flag where updates are wrapped in `act`, and otherwise warns about them.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
// The last test runs on real timers, so the fake ones mustn't outlive the tests that install them.
afterEach(() => vi.useRealTimers());

it("keeps the surrounding page if a screen or a late part can't be loaded", async () => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockImplementation(() => {});
  // Read again at each load, so changing it later lets the next attempt succeed.
  let lost = true;
  const load = <Module,>(module: Module) => {
    return async () => {
      if (lost) throw new TypeError("Failed to fetch dynamically imported module: /assets/a.js");
      return module;
    };
  };
  const Screen = lazyWithPreload(load({ default: () => "the screen" }));
  const Part = latePart(load({ Part: () => "the part" }), "Part");
  const mount = document.body.appendChild(document.createElement("div"));
  const advance = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  await act(async () =>
    createRoot(mount).render(
      <>
        the frame, <Part />
        <LateScreen screen={Screen} loader=", loading">
          , <Screen />
        </LateScreen>
      </>,
    ),
  );
  // The late part that failed renders nothing, hence the two commas in a row.
  expect(mount.textContent).toBe("the frame, , loading");

  // Usually the connection is down, and then another screen is shown.
  await advance(1000);
  expect(mount.textContent).toBe("the frame, , loading");
  // Now 5000 ms have passed in total, which covers the 4000 ms of `PATIENCE_MS` counted from the
  // moment the screen was marked as missing.
  await advance(4000);
  expect(mount.textContent).toContain("the frame, ");
  // Reload and home: `isApp` isn't set, so the screen gets `onHome`.
  expect(mount.querySelectorAll("button")).toHaveLength(2);

  lost = false;
  // No button is pressed. The modules are tried again on their own, and the error disappears once
  // the screen is no longer missing.
  await advance(10_000);
  expect(mount.textContent).toBe("the frame, the part, the screen");
});

it("offers a reload if a screen's file never arrives", async () => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockImplementation(() => {});
  let arrive = (_: { default: () => string }) => {};
  // Stays pending until `arrive` is called, so this covers a load that neither fails nor finishes.
  const file = new Promise<{ default: () => string }>((resolve) => {
    arrive = resolve;
  });
  const Screen = lazyWithPreload(() => file);
  const mount = document.body.appendChild(document.createElement("div"));
  const advance = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  await act(async () =>
    createRoot(mount).render(
      <LateScreen screen={Screen} loader="loading">
        <Screen />
      </LateScreen>,
    ),
  );
  await advance(10_000);
  expect(mount.textContent).toBe("loading");
  // After 10 s the file still counts as loading. After 30 s in total it has been marked as
  // missing, and the patience of `LateScreen` is over too.
  await advance(20_000);
  expect(mount.querySelectorAll("button")).toHaveLength(2);
  // Nothing was thrown by the import, yet the stored error must count as a loading error, because
  // crash reports choose their kind by the same check.
  expect(isChunkLoadError(Screen.missing.get()?.error)).toBe(true);
  // The late file is still used, without a reload.
  await act(async () => arrive({ default: () => "the screen" }));
  expect(mount.textContent).toBe("the screen");
});

it("loads a sheet when it opens, and parts with `isFollowing` as soon as possible", async () => {
  const Sheet = latePart(
    async () => ({ Sheet: (_: { open: boolean }) => "the sheet" }),
    "Sheet",
    ({ open }) => open,
  );
  // Its condition is never true, so it can appear only because of the last argument.
  const Voice = latePart(
    async () => ({ Voice: () => "the voice " }),
    "Voice",
    () => false,
    true,
  );
  const mount = document.body.appendChild(document.createElement("div"));
  const root = createRoot(mount);
  const show = (open: boolean) =>
    act(async () =>
      root.render(
        <>
          <Voice />
          <Sheet open={open} />
        </>,
      ),
    );
  await show(false);
  await act(fetchLateModules);
  expect(mount.textContent).toBe("the voice ");
  await show(true);
  // The sheet's text doesn't depend on `open`, so finding it after closing shows that a part stays
  // mounted once it has been opened.
  await show(false);
  expect(mount.textContent).toBe("the voice the sheet");
});
