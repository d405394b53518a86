// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import type { BallPosition } from "../../cue/approach";
import { initialFrame } from "../rules";
import { BLACK, simulateSnooker } from "../snookerTable";
import { deriveSnookerFields, type ShotMove, type SnookerState } from "../state";
import { SnookerModule } from "./table";

const opened = initialFrame([1, 2], 1, 2);

let table: SnookerModule;
let play: Awaited<ReturnType<typeof mountWithoutEngine<SnookerModule>>>;

beforeEach(async () => {
  vi.useFakeTimers();
  play = await mountWithoutEngine(new SnookerModule());
  ({ table } = play);
});

afterEach(() => {
  table.unmount();
  document.body.replaceChildren();
  vi.useRealTimers();
});

function show(changes: Partial<SnookerState>): SnookerState {
  const state = deriveSnookerFields({ ...opened, phase: "play", hand: null, ...changes });
  play.deliver(state);
  play.deliver(state);
  return state;
}

it("names the colour that the shot meets, even where it only just passes another one", async () => {
  const sent: unknown[] = [];
  const { sendIntent } = play.host;
  play.host.sendIntent = (intent, seq) => {
    sent.push(intent);
    return sendIntent(intent, seq);
  };
  const white: BallPosition = [0, 14687, 47796];
  const balls = [white, ...opened.balls.filter(([id]) => id > 5)];
  show({ balls, on: "colour" });
  // A straight line would touch the pink; the rolling white goes past it by a hair.
  table.dock!.setAim(78);
  table.root!.querySelector<HTMLElement>(".pool-confirm")!.click();
  await vi.advanceTimersByTimeAsync(20);
  const [shot] = sent as [ShotMove];
  expect([shot.nominate, simulateSnooker(balls, shot).first]).toEqual([BLACK, BLACK]);
});

it("warns whoever chooses after a miss of what their rival risks", () => {
  show({ phase: "choice", choices: ["accept", "again"], misses: 4 });
  const card = table.root!.querySelector(".snooker-options")!;
  expect(card.textContent).toContain("ui.missWarning.rival");
});

it("says who has chosen: the rival after a foul, and after a level frame whom chance has named", () => {
  play.host.t = (key, values) => (values ? `${key} ${values.name}` : key);
  const { lastMove } = table.describe();
  const chosen = (penalty: number, changes: Partial<SnookerState>) => {
    const lastShot = { shooter: 2, seq: 1, penalty } as SnookerState["lastShot"];
    return lastMove!({ ...opened, moveSeq: 2, lastShot, ...changes });
  };
  expect(chosen(4, { phase: "play" })).toContain("ui.you");
  expect(chosen(0, { phase: "place", tieBlack: true })).toContain("Omid");
});
