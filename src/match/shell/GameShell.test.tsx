// @vitest-environment happy-dom
import { act, type ComponentProps } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { DEFAULT_SETTINGS } from "@/account/settings/settingsValues";
import { SettingsContext, type SettingsState } from "@/account/settings/useSettings";
import { systemClock } from "@/core/clock";
import { ConnectivityContext } from "@/core/connection/connectivityContext";
import { fetchLateModules } from "@/core/defer/lateModule";
import { closeTopLayer } from "@/core/layerStack";
import { DEVICE_PROFILES } from "@/device/profiles";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import type { TableOutcome, TablePresentation } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";
import { GameShell } from "./GameShell";
import { testRoster } from "./testSeats";

/**
 * The extra fields are what `GAME` reads back, so a test sets the outcome, the active seats and
 * the length of the finale through the state.
 */
interface Position extends GameState {
  outcome?: TableOutcome;
  active?: number[];
  finaleMs?: number;
}

const RUNNING = { players: [1, 2], turn: 1 } as Position;
const WON: Position = { ...RUNNING, outcome: { ranking: [1, 2] } };

const GAME: TablePresentation<Position> = {
  seatColors: ["#f00", "#00f"],
  seatDark: ["#800", "#008"],
  board: { width: 1, height: 1 },
  // Seats count from 0 and player ids from 1, so player 2 sits at seat 1. A ranking holds player
  // ids, but `active` holds seats.
  seats: () => [0, 1].map((seat) => ({ seat, playerId: seat + 1, detail: `detail ${seat}` })),
  activeSeats: (state) => state.active ?? [0],
  status: () => ({ text: "Place a mark", tone: "idle" }),
  outcome: (state) => state.outcome ?? null,
  finaleMs: (state) => state.finaleMs,
  guidance: () => ({ id: "tip", retry: false, short: "Short tip", detail: "Long tip" }),
};

let root: Root;

// Texts and late parts are loaded before the timers are faked, while waiting still takes real
// time. The flag tells React that updates are wrapped in `act`; without it, React logs warnings.
beforeEach(async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  await loadTexts("match", "online", "tables");
  await fetchLateModules();
  await applyLanguage("en");
  vi.useFakeTimers();
  root = createRoot(document.body.appendChild(document.createElement("div")));
});
// Unmounts while the timers are still fake, so that cleanup uses the same clock. The attribute
// sits outside React's tree and would carry over to the next test.
afterEach(() => {
  act(() => root.unmount());
  vi.useRealTimers();
  document.documentElement.removeAttribute("data-reduced-motion");
});

type Props = Omit<Partial<ComponentProps<typeof GameShell>>, "state">;

/**
 * Renders into the same root each time, so a second call updates the existing shell, which keeps
 * its state. Tests of a change, such as from running to won, depend on this. `props` come last and
 * replace the defaults.
 */
function show(state: Position | null, props: Props = {}, offline = false) {
  const connectivity = { offline, probing: false, retry() {} };
  act(() =>
    root.render(
      <ConnectivityContext value={connectivity}>
        <SettingsContext value={{ settings: DEFAULT_SETTINGS } as SettingsState}>
          <GameShell
            profile={DEVICE_PROFILES.tictactoe!}
            adapter={GAME as TablePresentation}
            state={state}
            roster={testRoster(2)}
            myUserId={1}
            presence={{ connection: "live", absentSeats: [] }}
            deadline={null}
            missedTurns={{}}
            matchId="m"
            onHelp={() => {}}
            onLeave={() => {}}
            onChangeGame={() => {}}
            result={{ mode: "bot", next: <button type="button">Again</button> }}
            {...props}
          >
            board
          </GameShell>
        </SettingsContext>
      </ConnectivityContext>,
    ),
  );
}

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
/** The text announced to screen readers. */
const heard = () => find('.game-match-turn [role="status"]')?.textContent;
const statusText = () => find(".game-status")?.textContent ?? "";
/**
 * While the final board is held, the panel is already in the document but inert. Comparing with
 * false also makes a missing panel count as not shown.
 */
const resultShows = () => find(".game-result")?.hasAttribute("inert") === false;
const advance = (ms: number) => act(() => vi.advanceTimersByTime(ms));
const buttons = () => [...document.querySelectorAll("button")].map((each) => each.textContent);

it("announces each move once the board has shown it, even if the next one has started", () => {
  const shownTurn = (moveSeq: number, turn: number, isBusy: boolean, shown: number) => {
    const adapter = { ...GAME, isBusy: () => isBusy, shown: () => shown } as TablePresentation;
    show({ ...RUNNING, moveSeq, active: [turn - 1] }, { adapter });
    return statusText().includes("Your turn") ? 1 : 2;
  };
  expect(shownTurn(4, 1, false, 4)).toBe(1);
  // The player's own move, directly followed by two moves of the opponent.
  expect([shownTurn(5, 2, true, 4), shownTurn(6, 2, true, 4), shownTurn(7, 1, true, 4)]).toEqual([
    1, 1, 1,
  ]);
  // The board catches up one move at a time. After moves 5 and 6 it is player 2's turn; at 7 the
  // board is still busy, so the status stays at 2 until the next call, when it has come to rest.
  expect([shownTurn(7, 1, true, 5), shownTurn(7, 1, true, 6), shownTurn(7, 1, true, 7)]).toEqual([
    2, 2, 2,
  ]);
  expect(shownTurn(7, 1, false, 7)).toBe(1);
});

it("warns players who would lose by another missed turn, until the turn ends", () => {
  const warning = "Play now, or you lose!";
  const said = (state: Position, missed: number) => {
    show(state, { missedTurns: { 1: missed } });
    return statusText().includes(warning);
  };
  const theirs = { ...RUNNING, active: [1] };
  // Two missed turns bring the warning, but not while the opponent is to move. One is too few, and
  // a count back at 0 removes it again.
  expect([said(RUNNING, 1), said(theirs, 2), said(RUNNING, 2), said(RUNNING, 0)]).toEqual([
    false,
    false,
    true,
    false,
  ]);
});

// The game's own length is kept between 800 and 2000 ms: 300 becomes 800, 5000 becomes 2000, and
// 1200 stays. With reduced motion, 1200 becomes 600.
it.each([
  { finaleMs: 1200, shownAfter: 1200 },
  { finaleMs: 300, shownAfter: 800 },
  { finaleMs: 5000, shownAfter: 2000 },
  { finaleMs: 1200, shownAfter: 600, still: true },
])("shows the final board for a moment, then the result: %o", ({ finaleMs, shownAfter, still }) => {
  if (still) document.documentElement.setAttribute("data-reduced-motion", "true");
  // The running match has to be rendered first, because the final board isn't held for a match
  // that had already ended.
  show(RUNNING);
  expect(statusText()).toContain("Your turn!");
  show({ ...WON, finaleMs });
  expect([statusText(), resultShows()]).toEqual(["", false]);
  advance(shownAfter - 1);
  expect(resultShows()).toBe(false);
  advance(1);
  expect(resultShows()).toBe(true);
  expect(document.activeElement?.textContent).toBe("You won the match");
  expect(buttons()).not.toContain("Guide");
});

it("only a dialog of the table itself can be used after the end", () => {
  const isUsable = (hasDialog: boolean) => {
    show(WON, { adapter: { ...GAME, hasDialog: () => hasDialog } as TablePresentation });
    return find(".game-match-surface")?.inert === false;
  };
  expect([isUsable(false), isUsable(true), isUsable(false)]).toEqual([false, true, false]);
});

it("shows the result at once if the match had ended before", () => {
  show(WON);
  expect(resultShows()).toBe(true);
});

it("wraps joined texts after their separators, not before", () => {
  // The space before the dot becomes a no-break space and the one after it stays, so a line can
  // end with the dot but not begin with it.
  show({ ...WON, outcome: { ranking: [1, 2], subtitle: "the last block · 22 to 21" } });
  expect(find(".game-result")?.textContent).toContain("the last block\u00a0· 22 to 21");
});

it("shows the server's result with the game's own additions", () => {
  const subtitle = "By three in a row";
  const own = { ...WON, outcome: { ranking: [1, 2], subtitle } };
  show(own, { outcomeOverride: { ranking: [1, 2] } });
  expect(document.body.textContent).toContain(subtitle);
  // While the rankings agree, as above, the board's subtitle is kept. Here they differ: the
  // server's ranking counts, and the subtitle is dropped, as it would explain another result.
  show(own, { outcomeOverride: { ranking: [2, 1] } });
  expect(document.body.textContent).toContain("You lost the match");
  expect(document.body.textContent).not.toContain(subtitle);
  expect(document.body.textContent).toContain("detail 1");
  show(RUNNING, { outcomeOverride: { ranking: [2, 1] } });
  expect(document.body.textContent).not.toContain("detail 1");
});

it("offers only buttons that work", () => {
  show(WON);
  expect(buttons()).toEqual(expect.arrayContaining(["Again", "Game page", "Change game"]));
  show(WON, {}, true);
  expect(buttons()).toContain("Change game");
  expect(buttons()).not.toContain("Game page");
  const { presentation, ...rest } = DEVICE_PROFILES.tictactoe!;
  const profile = { ...rest, presentation: { ...presentation, supportsRematch: false } };
  show(WON, { profile });
  expect(buttons()).not.toContain("Again");
});

it("asks nobody at a shared device to move while a bot plays a missed turn", () => {
  const said = (...thinkingPlayers: number[]) => {
    // No user id together with a local result stands for a shared device. While the bot thinks,
    // its name replaces the prompt and the guide goes as well.
    show(RUNNING, { myUserId: null, result: { mode: "local" }, thinkingPlayers });
    return [statusText(), find('[data-testid="play-guide"]') !== null];
  };
  // The invisible marks around the name isolate its writing direction from the rest of the
  // sentence.
  expect(said(1)).toEqual(["\u2068P1\u2069 is thinking…", false]);
  expect(said()).toEqual([expect.stringContaining("Place a mark"), true]);
});

it("players who have left a running match get no tips or warnings, and can't concede again", () => {
  const [me, other] = testRoster(2);
  const match = { onSurrender: () => {}, leaving: "continues" } as const;
  const offers = () => [
    find('[data-testid="play-guide"]') !== null,
    buttons().some((text) => text?.includes("your turn clock")),
    buttons().some((text) => text?.startsWith("Concede")),
  ];
  show(RUNNING, match);
  act(() => find('[title="Game options"]')?.click());
  expect(offers()).toEqual([true, true, true]);
  show(RUNNING, { ...match, roster: [{ ...me!, out: true }, other!] });
  expect(offers()).toEqual([false, false, false]);
  expect(statusText()).toContain("You are out of this match");
});

it("shows the winner's name over the board, before the result and when it is minimized", () => {
  const outcome = { ranking: [2, 1], subtitle: "four in a row" };
  const call = () => find(".game-result-call")?.textContent;
  show(RUNNING);
  show({ ...RUNNING, outcome });
  expect(call()).toBe("\u2068P2\u2069 wins the match");
  // Player 2 leads the ranking and sits at seat 1, so that seat is marked as the winner's.
  expect(find("[data-won].game-seat")?.dataset.seat).toBe("1");
  // Two seconds is the longest that a final board is held, so the result is open now and the call
  // over the board is gone.
  advance(2000);
  expect(call()).toBeUndefined();
  const look = [...document.querySelectorAll("button")].find(
    ({ textContent }) => textContent === "View final board",
  );
  act(() => look?.click());
  expect(call()).toBe("\u2068P2\u2069 wins the matchfour in a row");
});

it("Back closes the result first, and then leaves the table", () => {
  show(RUNNING);
  show(WON);
  advance(2000);
  expect(find(".game-result")?.inert).toBe(false);
  // The open result is the top layer, so Back closes it. The second call finds nothing to close
  // and returns false, which leaves Back free to leave the table.
  act(() => void closeTopLayer());
  expect(find(".game-result")?.inert).toBe(true);
  expect(closeTopLayer()).toBe(false);
});

it("describes moves to players who can't see the board", () => {
  const announcementOf = (move: string, ...news: string[]) => {
    // Gives the news of each call ids of their own, starting from the length of the move: 2 for
    // "a1", 5 for "row 2" and 11 for the foul.
    const spoken = news.map((text, id) => ({ id: move.length + id, text }));
    show(RUNNING, { adapter: { ...GAME, lastMove: () => move, spoken } as TablePresentation });
    advance(200);
    return heard();
  };
  expect(announcementOf("a1", "6!")).toBe("a1 · 6! Your turn!");
  expect(announcementOf("row 2", "6!")).toBe("row 2 · 6!");
  expect(announcementOf("P2: a foul.", "a foul.")).toBe("P2: a foul.");
});

it("shows that a move is being confirmed even if the seats already show whose turn it is", () => {
  const seats = [0, 1, 2, 3].map((seat) => ({ seat, playerId: seat + 1 }));
  // Without tips and with a status of null, the corner seats already show whose turn it is, and
  // the status line is there for screen readers alone.
  const { guidance: _, ...plain } = GAME;
  const adapter = { ...plain, seats: () => seats, seating: "corners", status: () => null };
  const table = { adapter: adapter as TablePresentation, roster: testRoster(4) };
  const isSeen = () => find(".game-status")!.closest(".sr-only") === null;
  show(RUNNING, table);
  expect(isSeen()).toBe(false);
  show(RUNNING, { ...table, meanwhile: "Confirming your move…" });
  expect([isSeen(), statusText()]).toEqual([true, "Confirming your move…"]);
});

it("doesn't show the old status again while the board shows a move that was late", () => {
  const during = (isBusy: boolean, meanwhile?: string) => {
    const adapter = { ...GAME, isBusy: () => isBusy } as TablePresentation;
    show(isBusy ? WON : RUNNING, { adapter, ...(meanwhile && { meanwhile }) });
    return statusText();
  };
  expect(during(false, "Confirming your move…")).toBe("Confirming your move…");
  // The shell remembers that the status was replaced until the board rests, so the line stays
  // empty here instead of going back to "Your turn".
  expect(during(true)).toBe("");
  expect(during(false)).toContain("Your turn");
  expect(during(true)).toContain("Your turn");
});

it("repeats the same text for another move, and announces a move that was overtaken", () => {
  const board = { busy: false };
  const words = ["a flag", "a flag", "a hit", "a miss", "a miss"];
  const adapter = {
    ...GAME,
    isBusy: () => board.busy,
    lastMove: ({ moveSeq }: Position) => words[moveSeq]!,
  };
  const play = (moveSeq: number, busy = false) => {
    board.busy = busy;
    show({ ...RUNNING, moveSeq }, { adapter: adapter as TablePresentation });
  };
  const line = () => find('.game-match-turn [role="status"] > span');
  play(0);
  advance(200);
  const before = line();
  play(1);
  advance(200);
  expect(heard()).toBe("a flag");
  // Compares the elements, not their texts: a new element lets a screen reader read the same words
  // again.
  expect(line()).not.toBe(before);
  // Moves 2, 3 and 4 arrive while the board is busy. `play(4)` then repeats the last state with
  // the board at rest, and all three are read together, both misses included.
  play(2, true);
  advance(200);
  play(3, true);
  advance(200);
  play(4, true);
  advance(200);
  play(4);
  advance(200);
  expect(heard()).toBe("a hit · a miss · a miss");
});

it("announces a move of a new game even if the last game began with the same one", () => {
  const adapter = { ...GAME, lastMove: ({ moveSeq }: Position) => (moveSeq ? "a1" : null) };
  const play = (state: Position | null) => {
    // Without a state or an adapter the table is loading, which separates the two games under the
    // same match id.
    show(state, { adapter: state && (adapter as TablePresentation) });
    advance(200);
    return heard();
  };
  const [start, first] = [0, 1].map((moveSeq) => ({ ...RUNNING, moveSeq }));
  play(start!);
  expect(play(first!)).toBe("a1");
  play(null);
  play(start!);
  // This move has the same number and text as the last one announced, so it is heard just because
  // the first game has been forgotten.
  expect(play(first!)).toContain("a1");
});

it("doesn't announce the last move again after a resignation", () => {
  const shown = { adapter: { ...GAME, lastMove: () => "a1" } as TablePresentation };
  const line = () => find('.game-match-turn [role="status"] > span');
  show({ ...RUNNING, moveSeq: 3 }, shown);
  advance(200);
  const before = line();
  expect(heard()).toContain("a1");
  // The resignation raises `moveSeq` from 3 to 4 but leaves "a1" as the last move. The same
  // element afterwards shows that it wasn't read a second time.
  show({ ...WON, moveSeq: 4, endReason: "resign" }, shown);
  advance(200);
  expect(line()).toBe(before);
});

it("doesn't announce whose turn it was before the last move", () => {
  const board = { busy: true };
  const adapter = { ...GAME, isBusy: () => board.busy, lastMove: () => "a1" };
  const shown = { adapter: adapter as TablePresentation };
  show(RUNNING, shown);
  advance(200);
  expect(heard()).toBe("");
  board.busy = false;
  show({ ...RUNNING, active: [1] }, shown);
  advance(200);
  expect(heard()).toBe("a1 · \u2068P2\u2069's turn");
});

it("announces nothing new until the board has stopped moving", () => {
  const board = { busy: false, played: "a1" };
  const adapter = { ...GAME, isBusy: () => board.busy, lastMove: () => board.played };
  const shown = { adapter: adapter as TablePresentation, deadline: systemClock.now() + 9000 };
  const clock = () => find('[data-testid="turn-seconds"]')?.textContent;
  show({ ...RUNNING }, shown);
  advance(200);
  Object.assign(board, { busy: true, played: "b2" });
  const ended = { outcomeOverride: { ranking: [2, 1] }, deadline: null };
  show({ ...WON, active: [1] }, { ...shown, ...ended });
  advance(5000);
  // The seconds still read 9 after 5 seconds, because the clock stands still while the last move
  // of a finished turn is animated. A running one would say 4.
  expect([heard(), clock()]).toEqual(["a1 · Your turn!", "9 seconds left"]);
  expect([statusText(), find(".game-result-call")]).toEqual([
    expect.stringContaining("Your"),
    null,
  ]);
  board.busy = false;
  // Once the board rests, everything changes at once. The finale starts here and not when the
  // result arrived, so the 5 seconds before don't count towards it.
  show({ ...WON, active: [1] }, { ...shown, ...ended });
  advance(200);
  expect([heard(), clock(), statusText()]).toEqual(["b2", undefined, ""]);
  expect(find(".game-result-call")?.textContent).toContain("P2");
  expect(resultShows()).toBe(false);
  advance(2000);
  expect(resultShows()).toBe(true);
});
