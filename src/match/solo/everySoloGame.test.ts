// @vitest-environment happy-dom
import { describe, expect, it } from "vitest";
import { soloLoaders } from "@/catalog/loaders";
import type { GameMove } from "@/runtime/rules/state";
import type { RunModule } from "@/runtime/solo/runModule";
import { createRunPanel } from "@/runtime/solo/runPanel";
import type { SoloGame } from "@/runtime/solo/soloGame";
import { mountWithoutEngine } from "@/runtime/table/testTable";

/* Runs for every single-player game, including new ones. */

const NONSENSE = [undefined, null, -1, 1.5, 1e9, "", "constructor", [], [null], {}];

describe.each(Object.keys(soloLoaders))("%s", (gameId) => {
  it("starts, ignores invalid moves, and restores its save or refuses a damaged one", async () => {
    const { default: game } = await soloLoaders[gameId]!();
    const session = game.createSession()!;
    const { client } = game;
    expect([game.gameId, client.gameId]).toEqual([gameId, gameId]);

    // A throw here fails the test. "constructor" is in the list because a lookup by move type in a
    // plain object would find the inherited function.
    for (const type of NONSENSE) session.dispatch({ type } as GameMove);
    for (const move of game.begin ?? []) session.dispatch(move);
    // Taken after the opening moves, so that a later difference can come from the passing of time
    // alone.
    const before = jsonOf(session.snapshot());
    // 240 steps of 1/120 make two seconds of play. Games without `advance` skip this.
    for (let step = 0; step < 240; step++) session.advance?.(1 / 120);
    const saved = jsonOf(session.snapshot()) as object;
    // Opening a save and storing it again without a move must give the same data. If the game
    // refuses its own save, `jsonOf` receives undefined and throws.
    expect(jsonOf(game.createSession(saved)?.snapshot())).toEqual(saved);
    if (session.advance) expect(saved, "no run moves after `begin`").not.toEqual(before);

    for (const snapshot of [null, [], {}, "run", 7])
      expect(game.createSession(snapshot)).toBeNull();
    // Damages one top-level field at a time and leaves the others intact. An undefined value
    // disappears in `jsonOf`, so that case tests a missing field.
    for (const field of Object.keys(saved)) {
      for (const value of NONSENSE) {
        // A save that is accepted must also be playable, showable and savable.
        const opened = game.createSession(jsonOf({ ...saved, [field]: value }));
        // Refusing the save is a valid answer too, hence the optional calls.
        opened?.advance?.(0.05);
        expect(() => jsonOf([opened?.state(), opened?.snapshot()])).not.toThrow();
      }
    }
  });
});

/**
 * Loaded before the tests are declared, because `it.each` needs its list at that moment.
 */
const games = await Promise.all(Object.values(soloLoaders).map((load) => load()));
const fullScreen = games.map((module) => module.default).filter((game) => game.layout);
/** After this time, a run without input counts as endless. */
const MAX_STEPS = 200 * 120;

it.each(fullScreen)("$gameId: every button between runs does something", async (game) => {
  const begun = game.createSession()!;
  for (const move of game.begin!) begun.dispatch(move);
  const seen = new Set<string>();
  const saves = [game.createSession()!.snapshot(), begun.snapshot()];
  // The list grows while it is walked, and the loop also reaches saves pushed by the clicks below.
  // It comes to an end because a panel whose name was already seen adds nothing.
  for (const saved of saves) {
    const run = game.createSession(saved)!;
    // Lets the run play without input until it can't be resumed, for at most 24,000 steps, which
    // is 200 seconds of play.
    for (let step = 0; step < MAX_STEPS && run.canResume!(); step++) run.advance?.(1 / 120);
    const { name, buttons } = await openPanel(game, run.snapshot());
    if (!name || seen.has(name)) continue;
    seen.add(name);
    for (const index of buttons.keys()) {
      // Each button gets a newly opened panel, so that one click can't change what the next button
      // finds.
      const { session, buttons, situation } = await openPanel(game, run.snapshot());
      const before = situation();
      buttons[index]!.click();
      expect(situation(), `${name}: ${buttons[index]!.textContent}`).not.toEqual(before);
      saves.push(session.snapshot());
    }
  }
});

it.each(["drift", "headfootball", "kiteflight", "magnetworks", "railkeeper"])(
  "%s introduces itself to new players",
  async (gameId) => {
    const game = fullScreen.find((each) => each.gameId === gameId)!;
    const { lines } = await openPanel(game, game.createSession()!.snapshot());
    expect(lines).toContain("ui.intro");
  },
);

/** Opens the panel that covers the board between runs. Its buttons include the phone's Back. */
async function openPanel(game: SoloGame, saved: unknown) {
  const session = game.createSession(saved)!;
  const { table, deliver, hostCalls } = await mountWithoutEngine(
    game.client.createModule() as RunModule<object, never>,
    {
      async sendIntent(intent) {
        session.dispatch(intent);
        return "accepted";
      },
    },
  );
  const state = session.state() as object;
  const page = table.panelOf(state);
  if (page) {
    deliver(state);
    const back = page.back ? [{ action: page.back, label: "Back" }] : [];
    const panel = createRunPanel(table.root!, table.els.board!, () => {});
    panel.show({ ...page, actions: [...page.actions, ...back] });
  }
  // Looked up after `show`, so that the panel's buttons exist.
  const buttons = [...table.root!.querySelectorAll<HTMLElement>(".qeb-panel [data-action]")];
  return {
    session,
    name: page?.name,
    lines: [...table.root!.querySelectorAll(".qeb-panel p")].map((line) => line.textContent),
    buttons: buttons.filter(
      (button) => !button.closest("[hidden], :disabled, [aria-pressed=true]"),
    ),
    // A function rather than a value, so that it can be read before and after a click. A button
    // counts as working if it changes the run, the overlay or asks to exit.
    situation: () => [
      jsonOf(session.snapshot()),
      table.overlayOpen(),
      hostCalls.some(([call]) => call === "exit"),
    ],
  };
}

/**
 * The round trip gives an independent copy and drops undefined fields. A bare undefined makes it
 * throw, whereas inside an array it becomes null.
 */
function jsonOf(value: unknown): unknown {
  return JSON.parse(JSON.stringify(value));
}
