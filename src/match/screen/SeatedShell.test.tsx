// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { DEFAULT_SETTINGS } from "@/account/settings/settingsValues";
import { SettingsContext, type SettingsState } from "@/account/settings/useSettings";
import { createStore } from "@/core/store";
import { DEVICE_PROFILES } from "@/device/profiles";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import type { TablePresentation } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";
import { FIRST_SEATED_VIEW } from "../device/seatedView";
import { testRoster } from "../shell/testSeats";
import { SeatedShell } from "./SeatedShell";

/**
 * Both seats may act here at any time. A difference between the two cases can therefore only come
 * from how SeatedShell treats myUserId.
 */
const presentation: TablePresentation = {
  seatColors: [],
  seatDark: [],
  board: { width: 1, height: 1 },
  // Seats count from 0 and player ids from 1: seat 0 belongs to player 1 and seat 1 to player 2.
  seats: () => [0, 1].map((seat) => ({ seat, playerId: seat + 1 })),
  activeSeats: () => [0, 1],
  status: () => null,
  outcome: () => null,
};

// With myUserId 1 both active seats are kept, and the line addresses everyone. With null only the
// seat of the current turn is kept: turn 2 matches seat 1, which is P2.
it.each([
  ["with a bot, both at once", 1, "Everyone plays at once"],
  ["on a shared phone, whoever holds it", null, "P2's turn"],
])("shows who has to choose if several players can act: %s", async (_, myUserId, line) => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  await loadTexts("match");
  // The expected lines are English, so the language is set and not left to the environment.
  await applyLanguage("en");
  // Only the fields this test relies on, cast to the full state. The turn is a player id, not a
  // seat index.
  const state = { players: [1, 2], turn: 2 } as GameState;
  const page = document.createElement("div");
  const root = createRoot(page);
  await act(async () =>
    root.render(
      <SettingsContext value={{ settings: DEFAULT_SETTINGS } as SettingsState}>
        <SeatedShell
          view={createStore({ ...FIRST_SEATED_VIEW, presentation, state })}
          profile={DEVICE_PROFILES.rps!}
          roster={testRoster(2)}
          myUserId={myUserId}
          presence={{ connection: "live", absentSeats: [] }}
          matchId="m"
          onLeave={() => {}}
        >
          board
        </SeatedShell>
      </SettingsContext>,
    ),
  );
  // Read before unmounting, because that empties the page.
  const said = page.querySelector(".game-status")!.textContent;
  await act(async () => root.unmount());
  // Strips the invisible Unicode isolates that may surround an inserted name. They don't show in
  // the text but would make the exact comparison fail.
  expect(said?.replace(/[\u2066-\u2069]/g, "")).toBe(line);
});
