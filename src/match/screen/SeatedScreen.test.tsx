// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it } from "vitest";
import { SettingsContext, type SettingsState } from "@/account/settings/useSettings";
import { fetchLateModules } from "@/core/defer/lateModule";
import { createStore } from "@/core/store";
import { DEVICE_PROFILES } from "@/device/profiles";
import { loadTexts } from "@/i18n/texts";
import { FIRST_SEATED_VIEW } from "../device/seatedView";
import { SeatedScreen } from "./SeatedScreen";
import type { ShownSeats } from "./useSeatedTable";

// Tells React that this environment supports act; otherwise it warns about updates in the test.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/**
 * Collects each message posted to the fake worker, for the assertion at the end.
 */
const asked: unknown[] = [];
const worker = { postMessage: (message: unknown) => void asked.push(message) };
// The controller, the ready promise and the registration all lead to the same fake worker, so the
// message is recorded whichever of them the code uses.
Object.defineProperty(navigator, "serviceWorker", {
  value: Object.assign(new EventTarget(), {
    controller: worker,
    ready: Promise.resolve({ active: worker }),
    getRegistration: async () => ({ active: worker }),
  }),
});

/**
 * A partial set of settings, cast to the full type. A component that reads another setting needs
 * it added here.
 */
const SETTINGS = {
  settings: {
    appearance: { guidance: "auto" },
    audio: { sound: true, soundVolume: 70, haptics: true, botChatter: true },
  },
} as unknown as SettingsState;

it("stores the game for offline play before the menu is opened", async () => {
  // Loaded before the render, so that the texts are there when the screen first asks for them.
  await loadTexts("tables", "online", "play");
  // The status has to be "ready", because SeatedSheets passes that on to useGamePack. With no
  // question and no menu open, nothing but the early mount of the sheets can lead to the request.
  const table = {
    status: "ready",
    save: "saved",
    session: null,
    board: { current: null },
    view: createStore({ ...FIRST_SEATED_VIEW, status: "ready" }),
    steps: { question: null },
  } as unknown as ShownSeats<unknown>;
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  await act(async () =>
    root.render(
      <SettingsContext value={SETTINGS}>
        <SeatedScreen
          profile={DEVICE_PROFILES.chess!}
          mode="bot"
          table={table}
          roster={[]}
          myUserId={1}
          subtitle=""
        />
      </SettingsContext>,
    ),
  );
  // Waits for the late parts, among them the sheets that send the request. Before this step the
  // message cannot be expected.
  await act(fetchLateModules);
  expect(asked).toContainEqual(expect.objectContaining({ type: "CACHE_BOT", gameId: "chess" }));
  await act(async () => root.unmount());
});
