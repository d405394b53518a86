/*
 * Checks that the spoken lines alone hold enough information to win levels 1 to 8. A fake table
 * turns text keys into the real English sentences, and `playByEar` reads them back with regular
 * expressions to learn where switches lead and which trains are coming. The wording in the English
 * texts and the expressions here must therefore change together.
 */
import { expect, it } from "vitest";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { RailSession } from "../session";
import { initialRailState, type RailState, switchLocked } from "../state";
import texts from "../texts.en";
import { createVoice } from "./voice";

/** Time to listen and react before the next press. */
const REACTION_SECONDS = 1;
const TICK = 0.1;

/** A table that can only speak. */
function speaker(hear: (line: string) => void): BaseGameModule {
  // Follows the dotted key through the nested texts, then fills in the placeholders: "ui.switched"
  // reads `texts.ui.switched`.
  const text = (key: string, values: Record<string, string> = {}) => {
    const found = key.split(".").reduce<unknown>((tree, part) => (tree as never)[part], texts);
    return `${found}`.replace(/\{\{(\w+)\}\}/g, (_, name) => `${values[name]}`);
  };
  // `String` as the formatter keeps numbers as plain digits, which the expressions below expect.
  const said = { text, speak: hear, fmt: () => String, listed: (names: string[]) => `${names}` };
  return said as unknown as BaseGameModule;
}

/** Plays a level using only the spoken messages. */
function playByEar(level: number): RailState {
  const session = RailSession({ ...initialRailState(level), phase: "running", eventSeq: 1 });
  const state = session.state() as RailState;
  const ids = Object.keys(state.switches);
  const roads = ids.map(() => new Set<string>());
  const open: string[] = [];
  // One queue per switch of the trains heading for it, in the order they were announced.
  const coming: string[][] = ids.map(() => []);
  let busy = 0;
  // "switch 3" gives 2. A station gives NaN, for which `coming` has no queue, so `expectTrain`
  // does nothing.
  const switchOf = (target: string) => Number(/^switch (\d)$/.exec(target)?.[1]) - 1;
  const expectTrain = (train: string, target: string) => coming[switchOf(target)]?.push(train);

  const voice = createVoice(
    speaker((line) => {
      // Each line restarts the wait, so the player reacts only a full second after the last one.
      busy = REACTION_SECONDS;
      const [, flipped, way] = /^Switch (\d) now leads toward (.+)\.$/.exec(line) ?? [];
      const [, left, first] = /^A (\w+) train set off toward (.+)\.$/.exec(line) ?? [];
      const [, train, passed, next] =
        /^The (\w+) train has passed switch (\d), toward (.+)\.$/.exec(line) ?? [];
      if (flipped) {
        open[Number(flipped) - 1] = way!;
        roads[Number(flipped) - 1]!.add(way!);
      }
      if (left) expectTrain(left, first!);
      if (train) {
        coming[Number(passed) - 1]!.shift();
        expectTrain(train, next!);
      }
    }),
  );
  const flip = (index: number) => {
    session.dispatch({ type: "toggle", switch: ids[index] });
    // Must follow each flip directly: two flips between calls would cancel out and stay unheard.
    voice(state);
  };
  // Searches the roads heard so far for a way to the station named like the train. `tried` stops
  // it from going in circles.
  const leads = (target: string, train: string, tried: readonly number[]): boolean => {
    const at = switchOf(target);
    if (target === train) return true;
    return (
      !tried.includes(at) && [...(roads[at] ?? [])].some((way) => leads(way, train, [...tried, at]))
    );
  };

  voice(state);
  // Flip each switch twice to hear both of its roads before the first train comes.
  for (const index of [...ids.keys(), ...ids.keys()]) flip(index);
  while (state.phase === "running" && state.time < 120) {
    session.advance!(TICK);
    voice(state);
    busy -= TICK;
    if (busy > 0) continue;
    for (const [index, [train]] of coming.entries()) {
      const isWrong = train && !leads(open[index]!, train, [index]);
      // A locked switch is tried again in a later tick.
      if (isWrong && !switchLocked(state, ids[index]!)) flip(index);
    }
  }
  return state;
}

it.each([1, 2, 3, 4, 5, 6, 7, 8])("level %i can be won with the announcements alone", (level) => {
  expect(playByEar(level).phase).toBe("success");
});
