// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { useOfflineReadiness } from "./useOfflineReadiness";

// React expects this flag where `act` is used, and warns without it.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const BUILDS = ["aaaaaaaaaaaa", "bbbbbbbbbbbb"] as const;

/** A service worker that has the files of chess. */
const worker = {
  postMessage: vi.fn((_, [port]: MessagePort[]) =>
    port!.postMessage({ solo: {}, bot: { chess: true } }),
  ),
};

interface ScreenProps {
  /**
   * Passed in as a prop because each visit imports a new copy of the module.
   */
  useReadiness: typeof useOfflineReadiness;
  /** Readiness of chess in each render. */
  seen: (boolean | undefined)[];
}

function Screen({ useReadiness, seen }: ScreenProps) {
  // With `enabled` false, the hook asks the worker only because the download is "ready" and a bot
  // game isn't known to be.
  seen.push(useReadiness(false, false).bot.chess);
  return null;
}

/**
 * Opens a page after all games were downloaded. Returns whether chess is ready in the first render.
 */
async function visit(build: string) {
  document.head.innerHTML = `<meta name="qeb-build" content="${build}">`;
  // Drops the stores in memory, so only browser storage carries an answer to the next visit. The
  // build is set first, because the readiness module reads the stored answer on import.
  vi.resetModules();
  const { act } = await import("react");
  const { createRoot } = await import("react-dom/client");
  const { setLibraryProgress } = await import("@/core/update/libraryProgress");
  const { useOfflineReadiness: useReadiness } = await import("./useOfflineReadiness");
  setLibraryProgress({ phase: "ready", done: 1, total: 1 });
  const seen: ScreenProps["seen"] = [];
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Screen useReadiness={useReadiness} seen={seen} />));
  // The worker's answer arrives through a message port, outside `act`. The empty `act` lets React
  // apply it before the check.
  await vi.waitFor(async () => {
    await act(async () => {});
    expect(seen.at(-1)).toBe(true);
  });
  await act(async () => root.unmount());
  // Effects run after the first render, so true here can only come from storage.
  return seen[0];
}

it("remembers which games are available offline until the build changes", async () => {
  // Must be an event target, because the hook listens for "controllerchange" on it.
  const serviceWorker = Object.assign(new EventTarget(), {
    getRegistration: async () => ({ active: worker }),
  });
  vi.stubGlobal("navigator", Object.assign(navigator, { serviceWorker }));
  expect(await visit(BUILDS[0])).toBeUndefined();
  expect(await visit(BUILDS[0])).toBe(true);
  expect(await visit(BUILDS[1])).toBeUndefined();
});
