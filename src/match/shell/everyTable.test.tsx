// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { DEFAULT_SETTINGS } from "@/account/settings/settingsValues";
import { SettingsContext, type SettingsState } from "@/account/settings/useSettings";
import { deviceLoaders, gameLoaders } from "@/catalog/loaders";
import { fetchLateModules } from "@/core/defer/lateModule";
import { DEVICE_PROFILES } from "@/device/profiles";
import { applyLanguage } from "@/i18n/language";
import { loadGameTexts, loadTexts } from "@/i18n/texts";
import { translate } from "@/i18n/translation";
import type { TableOutcome } from "@/runtime/contract";
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import type { GameState } from "@/runtime/rules/state";
import { viewFor } from "@/runtime/rules/views";
import type { BoardScene } from "@/runtime/scene/boardScene";
import type { BoardModule } from "@/runtime/table/boardModule";
import { testHost } from "@/runtime/table/testTable";
import { openRandomGame } from "../device/testRandomGame";
import { GameShell } from "./GameShell";
import { testRoster } from "./testSeats";

/*
 * Runs the real shell and scene of every game, including new ones, frame by frame on a fake clock.
 * For a single game:
 *
 *   npx vitest run --project unit everyTable -t hokm
 */

const FRAME_MS = 20;
const MAX_END_MS = 12_000;
/** The longest pause between two animations of the same move. */
const STILL_MS = 2000;
/** After this time, a scene renders without its missing pictures. */
const PICTURES_MS = 9000;
/** Everything has been announced this long after the last animation. */
const SPOKEN_MS = 400;
/** By then, the line above the board says that the move is being confirmed. */
const CONFIRMING_MS = 1200;
const INVITATION = /\b(tap|choose|pick|select|roll)\b/i;
const MOVES = 20;
const END_IN_DOCK = /(game|match) (has ended|is complete)|Round finished/i;
/** By then, the loader has given up on missing pictures. */
const LEFT_MS = 130_000;
const HEADLESS = 3;

vi.mock("@/runtime/engine/boardGame", () => ({
  createBoardGame({ parent, ...options }: { parent: HTMLElement }) {
    parent.append(document.createElement("canvas"));
    const config = { type: HEADLESS, banner: false, audio: { noAudio: true }, ...options };
    return new GameEngine.Game(config);
  },
}));
/** Registers textures by name without painting them. */
vi.mock("@/runtime/scene/canvasTexture", () => ({
  ensureCanvasTexture({ textures }: Engine.Scene, key: string) {
    if (!textures.exists(key)) textures.addCanvas(key, document.createElement("canvas"));
    return key;
  },
  repaintCanvasTexture() {},
}));
vi.mock("@/runtime/scene/stamps", async (original) => ({
  ...(await original<typeof import("@/runtime/scene/stamps")>()),
  paintStampSheet: (_scene: unknown, texture: string, drawings: object) => ({ texture, drawings }),
}));
/** Effects that only attract attention may continue while the result is visible. */
vi.mock("@/runtime/scene/motion", async (original) => ({
  ...(await original<typeof import("@/runtime/scene/motion")>()),
  pulse: () => () => {},
}));

const flights = new Set<object>();
let leaveTable = () => {};

beforeEach(async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  await loadTexts("match", "online", "tables", "sheets");
  await fetchLateModules();
  await applyLanguage("en");
  vi.useFakeTimers();
  Element.prototype.animate = ((_frames, options) => {
    const { duration = 0, delay = 0 } = options as KeyframeAnimationOptions;
    const flight = { cancel() {}, finish() {}, finished: Promise.resolve() as Promise<unknown> };
    flights.add(flight);
    flight.finished = new Promise<void>((land) => {
      setTimeout(land, Number(duration) + Number(delay));
    }).then(() => flights.delete(flight));
    return flight;
  }) as Element["animate"];
});
afterEach(() => {
  leaveTable();
  vi.useRealTimers();
  flights.clear();
  Reflect.deleteProperty(Element.prototype, "animate");
});

type AnyModule = BoardModule<GameState, BoardScene<GameState>>;

/** A table seen by player 1, inside the real shell. */
async function openTable(gameId: string, seats: number) {
  const { default: entry } = await gameLoaders[gameId]!();
  await loadGameTexts(gameId, entry.translations);
  const module = entry.createModule() as AnyModule;
  const roster = testRoster(seats);
  const players = roster.map(({ userId, seat, name }) => ({ id: userId, seat, name }));
  const shown: { state: GameState | null; outcome: TableOutcome | null } = {
    state: null,
    outcome: null,
  };
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  const draw = () =>
    act(() =>
      root.render(
        <SettingsContext value={{ settings: DEFAULT_SETTINGS } as SettingsState}>
          <GameShell
            profile={DEVICE_PROFILES[gameId]!}
            adapter={module.presentation()}
            state={shown.state}
            roster={roster}
            myUserId={1}
            presence={{ connection: "live", absentSeats: [] }}
            deadline={null}
            turnSeconds={0}
            missedTurns={{}}
            matchId="m"
            onLeave={() => {}}
            outcomeOverride={shown.outcome}
            result={{ mode: "bot" }}
          >
            board
          </GameShell>
        </SettingsContext>,
      ),
    );
  const play = testHost({
    me: { gameId, players },
    locale: "en",
    t: (key, options) => translate(`${gameId}:${key}`, options),
    refreshPresentation: () => draw(),
  });
  await module.mount(play.host);
  await vi.waitUntil(() => module.scene?.isReady);
  const hear = listenIn();
  const { loop } = module.game!;
  loop.stop();
  // The real screen does the same once the board is ready.
  await fetchLateModules();
  leaveTable = () => {
    act(() => root.unmount());
    module.unmount();
    // The engine shuts down during its next frame.
    loop.step(loop.lastTime + FRAME_MS);
    place.remove();
    play.host.container.remove();
  };

  const isBusy = () => module.presentation().isBusy!();
  let drawn = "";
  async function frame(): Promise<void> {
    loop.step(loop.lastTime + FRAME_MS);
    await act(() => vi.advanceTimersByTimeAsync(FRAME_MS));
  }

  return {
    /** The text below the board. */
    dock: () => play.host.container.querySelector(".qeb-hud")?.textContent ?? "",
    send: () => module.send({ type: "move" }),
    /** All calls that the table made to its host. */
    hostCalls: play.hostCalls,
    /** Delivers the state and the official result at the same time. */
    deliver(state: GameState, outcome: TableOutcome | null = null) {
      play.deliver(state, { seq: state.moveSeq });
      Object.assign(shown, { state, outcome });
      draw();
    },
    frame,
    /** Runs until all animations and announcements are done. Returns the announcements. */
    async settle(): Promise<string[]> {
      const said = hear();
      const stillMs = module.scene!.shownState === null ? PICTURES_MS : SPOKEN_MS;
      for (let rest = 0; rest < stillMs; rest = isBusy() ? 0 : rest + FRAME_MS) {
        await frame();
        said.push(...hear());
      }
      return said;
    },
    /** Whether anything moved in the last frame. */
    moves(): boolean {
      const [before, after] = [drawn, drawnOf(module.scene!)];
      drawn = after;
      return before !== after || flights.size > 0 || module.scene!.tweens.tweens.some(isUnderWay);
    },
  };
}

/** The positions of all objects on the board. */
function drawnOf(scene: Engine.Scene): string {
  const placeOf = (part: Engine.GameObjects.GameObject): unknown => {
    const { x, y, angle, alpha, scale } = part as Engine.GameObjects.Image;
    const parts = part instanceof GameEngine.GameObjects.Container ? part.list : [];
    return [x, y, angle, alpha, scale, parts.map(placeOf)];
  };
  return JSON.stringify(scene.children.list.map(placeOf));
}

function isUnderWay(tween: Engine.Tweens.BaseTween): boolean {
  return !(tween.isPendingRemove() || tween.isRemoved() || tween.isFinished());
}

const LIVE = '[role="status"], [role="alert"], [aria-live]:not([aria-live="off"])';

/** Returns a function that returns the announcements made since its last call. */
function listenIn(): () => string[] {
  const before = new Map<Element, string>();
  return () =>
    [...document.querySelectorAll(LIVE)].flatMap((part) => {
      if (part.closest('[aria-hidden="true"], [inert]')) return [];
      const text = textFor(part);
      const isNews = text !== "" && text !== before.get(part);
      before.set(part, text);
      return isNews ? [text] : [];
    });
}

/** Whether five words in a row occur twice. Shorter repetitions can be names or places. */
function repeatsItself(line: string): boolean {
  const words = line.toLowerCase().match(/[\w'’]+/g) ?? [];
  const phrases = words.slice(4).map((_, at) => words.slice(at, at + 5).join(" "));
  return new Set(phrases).size < phrases.length;
}

function textFor(node: Node): string {
  if (node.nodeType === Node.TEXT_NODE) return node.textContent ?? "";
  if ((node as Element).getAttribute?.("aria-hidden") === "true") return "";
  return [...node.childNodes].map(textFor).join(" ").trim();
}

const games = Object.keys(gameLoaders).filter((gameId) => deviceLoaders[gameId]);

it.each(games)(
  "%s doesn't announce the winner before its board has stopped moving",
  async (gameId) => {
    const { default: rules } = await deviceLoaders[gameId]!();
    const seats = DEVICE_PROFILES[gameId]!.botSeatCounts[0]!;
    const { table: played, step } = openRandomGame(rules, seats, 3);
    const states: GameState[] = [];
    while (!played.isFinished()) {
      step();
      states.push(viewFor(rules, played.snapshot().state, 1));
    }
    const { rankings, draw } = played.current().result;
    const table = await openTable(gameId, seats);
    const called = () => document.querySelector(".game-result-call") !== null;
    table.deliver(states.at(-2)!);
    await table.settle();
    expect(called()).toBe(false);

    table.deliver(states.at(-1)!, { ranking: rankings, draw });
    for (let ms = 0; !called() && ms < MAX_END_MS; ms += FRAME_MS) {
      expect(table.dock()).not.toMatch(END_IN_DOCK);
      expect(document.querySelector("[data-won].game-seat, .game-result:not([inert])")).toBeNull();
      await table.frame();
    }
    expect(called()).toBe(true);
    table.moves();
    // If the result appeared too early, an animation is still running now.
    for (let ms = 0; ms < STILL_MS; ms += FRAME_MS) {
      await table.frame();
      expect(table.moves()).toBe(false);
    }
    const reason = document.querySelector(".game-result__how > p:last-of-type")!.textContent;
    expect(table.dock()).not.toContain(reason);
  },
);

it.each(games)("%s announces one correct line per move to screen readers", async (gameId) => {
  const { default: rules } = await deviceLoaders[gameId]!();
  const seats = DEVICE_PROFILES[gameId]!.botSeatCounts[0]!;
  const { table: played, step } = openRandomGame(rules, seats, 5);
  const table = await openTable(gameId, seats);
  const seen = () => viewFor(rules, played.snapshot().state, 1);
  table.deliver(seen());
  await table.settle();
  for (let move = 0; move < MOVES; move++) {
    step();
    if (played.isFinished()) break;
    table.deliver(seen());
    const said = await table.settle();
    expect(said.length, said.join("\n")).toBeLessThanOrEqual(1);
    expect(said.filter(repeatsItself)).toEqual([]);
    const onTurn = said[0]?.match(/Your turn!|P\d(?=\u2069's turn)/)?.[0];
    const { actors } = played.current();
    const waited = actors.map((player) => (player === 1 ? "Your turn!" : `P${player}`));
    if (onTurn) expect(waited).toContain(onTurn);
  }
});

// In a race, players go on while earlier taps are being sent.
it.each(games.filter((gameId) => gameId !== "minesweeper"))(
  "%s doesn't ask for a move while one is being confirmed",
  async (gameId) => {
    const { default: rules } = await deviceLoaders[gameId]!();
    const seats = DEVICE_PROFILES[gameId]!.botSeatCounts[0]!;
    const { table: played, step } = openRandomGame(rules, seats, 5);
    while (!played.current().actors.includes(1)) step();
    const table = await openTable(gameId, seats);
    table.deliver(viewFor(rules, played.snapshot().state, 1));
    await table.settle();
    table.send();
    for (let ms = 0; ms < CONFIRMING_MS; ms += FRAME_MS) await table.frame();
    const lines = [...document.querySelectorAll(".qeb-hud *")].filter(
      (part) => part.childElementCount === 0 && !part.closest("button"),
    );
    expect(lines.map((line) => line.textContent).join("\n")).not.toMatch(INVITATION);
  },
);

it.each(games)("%s ends together with its table, even during a move", async (gameId) => {
  const { default: rules } = await deviceLoaders[gameId]!();
  const seats = DEVICE_PROFILES[gameId]!.botSeatCounts[0]!;
  const { table: played, step } = openRandomGame(rules, seats, 7);
  const table = await openTable(gameId, seats);
  for (let move = 0; move < MOVES && !played.isFinished(); move++) {
    table.deliver(viewFor(rules, played.snapshot().state, 1));
    await table.frame();
    step();
  }
  leaveTable();
  leaveTable = () => {};
  table.hostCalls.length = 0;
  await vi.advanceTimersByTimeAsync(LEFT_MS);
  expect(table.hostCalls).toEqual([]);
  expect(vi.getTimerCount()).toBe(0);
});
