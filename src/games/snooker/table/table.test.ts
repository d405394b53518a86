// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { fetchLateModules } from "@/core/defer/lateModule";
import type { MatchEndedPayload } from "@/runtime/contract";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { aimOf, type BallPosition } from "../../cue/tablePhysics";
import { readEnglish } from "../../cue/testTexts";
import rules from "../rules";
import { snookerShots } from "../shots";
import { BLACK } from "../snookerTable";
import { deriveSnookerFields, type ShotMove, type SnookerShot, type SnookerState } from "../state";
import { opened, outcome, position } from "../testPosition";
import en from "../texts.en";
import { SnookerModule } from "./table";

// Loaded in advance, because fake timers don't wait for downloads.
await fetchLateModules();

/**
 * Fixed words make each run draw the same random numbers.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const BLUE = 10;
const PINK = 11;
/**
 * A position holds the id, x and y of a ball. Both balls have x 18000, so the black lies straight
 * ahead of the cue ball.
 */
const WHITE: BallPosition = [0, 18000, 50000];
const ON_SPOT: BallPosition = [BLACK, 18000, 6500];
/**
 * Slightly longer than one frame at 60 per second, so advancing by it lets one animation frame
 * run.
 */
const FRAME_MS = 20;

let table: SnookerModule;
let play: Awaited<ReturnType<typeof mountWithoutEngine<SnookerModule>>>;

beforeEach(async () => {
  // Fake timers come before mounting, so that timers started by the mount are under control too.
  vi.useFakeTimers();
  play = await mountWithoutEngine(new SnookerModule());
  ({ table } = play);
});

afterEach(() => {
  // Unmounting comes before the return to real timers, so that the table clears its timers on the
  // clock that started them.
  table.unmount();
  document.body.replaceChildren();
  vi.useRealTimers();
});

function show(changes: Partial<SnookerState>): SnookerState {
  // The changes are spread last, so a test can replace the phase and the hand as well.
  const state = deriveSnookerFields({ ...opened, phase: "play", hand: null, ...changes });
  play.deliver(state);
  play.deliver(state);
  return state;
}

/**
 * Throws if nothing matches, so each press also checks that the control exists.
 */
const press = (selector: string) => table.root!.querySelector<HTMLElement>(selector)!.click();

/** Pulls the cue back to 90 % of its power, and releases it. */
function pullCue(): void {
  press(".pool-more");
  press(".pool-mode");
  const cue = table.root!.querySelector(".pool-cue")!;
  for (const [type, clientY] of [
    ["pointerdown", 100],
    ["pointermove", 227],
    ["pointerup", 227],
  ] as const) {
    cue.dispatchEvent(new PointerEvent(type, { pointerId: 1, isPrimary: true, clientY }));
  }
}

it.each<[string, BallPosition, number, () => void, number]>([
  // The cue ball only just misses the pink, which a straight line would touch.
  ["past another one by a hair", [0, 14687, 47796], 78, () => press(".pool-confirm"), BLACK],
  ["with the power of the pull", [0, 20595, 61305], 8129, pullCue, BLUE],
])("selects the colour that the shot would hit first, %s", async (_, white, aim, strike, met) => {
  const sent: unknown[] = [];
  // The original function is taken out before it is replaced. Calling `play.host.sendIntent`
  // inside the wrapper would make it call itself without end.
  const { sendIntent } = play.host;
  play.host.sendIntent = (intent, seq) => {
    sent.push(intent);
    return sendIntent(intent, seq);
  };
  const balls = [white, ...opened.balls.filter(([id]) => id > 5)];
  show({ balls, on: "colour" });
  table.dock!.setAim(aim);
  strike();
  await vi.advanceTimersByTimeAsync(20);
  const [shot] = sent as [ShotMove];
  // Compares the nominated ball with the first ball that the simulated shot hits from the same
  // position. Both must be the expected one, so the aim guide and the physics have to agree.
  expect([shot.nominate, snookerShots.play(balls, shot).first]).toEqual([met, met]);
});

it.each<[string, BallPosition[], number]>([
  ["another colour after a tapped one", [], PINK],
  ["the tapped colour that hides behind another", [[PINK, 18000, 40000]], BLUE],
])("plays %s after the aim was turned there", (_, between, named) => {
  const balls: BallPosition[] = [
    [0, 18000, 60000],
    [BLUE, 18000, 30000],
    ...(between.length > 0 ? between : [[PINK, 30000, 40000] as BallPosition]),
  ];
  show({ balls, on: "colour" });
  table.nominateBall(BLUE);
  // Holds in both rows. Where the pink lies in between, `selectBall` has stored it as `front`, so
  // hitting it first still nominates the blue.
  expect(table.chosen).toBe(BLUE);
  // Aim 1 still meets the pink in front, so the tapped blue stays. The other aim is the way from
  // the cue ball at (18000, 60000) to the pink at (30000, 40000), which isn't `front`, so the pink
  // takes over.
  table.dock!.setAim(between.length > 0 ? 1 : aimOf(12000, -20000));
  expect(table.chosen).toBe(named);
});

it.each<[string, Partial<SnookerState>, (number | null)[]]>([
  ["the colour on", { on: "colour" }, [BLUE, BLACK, BLUE, PINK]],
  ["a free ball", { on: "red", freeBall: true }, [BLUE, null, BLUE, PINK]],
])("a tapped ball is %s only while the aim hits no other ball", (_, changes, named) => {
  // The ball aside is 12000 to the right and 20000 up from the cue ball, which is the first aim of
  // the loop below. With a red on it is a red, which can't be nominated, hence the null in the
  // second row.
  const white: BallPosition = [0, 18000, 60000];
  const aside: BallPosition = [changes.on === "red" ? 1 : BLACK, 30000, 40000];
  // The pink hides the blue.
  show({ balls: [white, aside, [BLUE, 18000, 30000], [PINK, 18000, 40000]], ...changes });
  table.nominateBall(BLUE);
  const chosen = [table.chosen];
  // This direction meets no ball, so the tapped blue counts again.
  const empty = [-10000, 1000] as const;
  // The order matters. Aiming at the ball aside clears `front`, while the selection itself stays.
  // That is why the empty aim gives the blue again, but the last aim, straight at the pink, now
  // gives the pink although the tap had allowed it as the ball in front.
  for (const [dx, dy] of [[12000, -20000], empty, [0, -20000]] as const) {
    table.dock!.setAim(aimOf(dx, dy));
    chosen.push(table.chosen);
  }
  expect(chosen).toEqual(named);
});

it("the strike is enabled as soon as the aim has found a colour", () => {
  show({ balls: [[0, 18000, 65000], ...opened.balls.filter(([id]) => id > 5)], on: "colour" });
  const button = table.root!.querySelector<HTMLButtonElement>(".pool-confirm")!;
  const [up, down] = [0, 4096].map((turn) => table.dock!.aiming.strike.aim + turn);
  // `down` comes first, so that the step to `up` is a real change from no colour to one.
  // `aimChanged` returns early if the chosen ball stays the same, and then wouldn't redraw the
  // button.
  for (const [aim, isBarred] of [
    [down, true],
    [up, false],
  ] as const) {
    table.dock!.setAim(aim!);
    expect(button.disabled).toBe(isBarred);
  }
});

it("warns a player who chooses after a miss about the rival's next foul", () => {
  show({ phase: "choice", choices: ["accept", "again"], misses: 4 });
  // Long enough for the 150 ms in which the table stays visible, and for the paint after it.
  vi.advanceTimersByTime(200);
  const card = table.root!.querySelector(".snooker-options")!;
  // The card is read by the player who chooses, but the misses are the other player's, so the key
  // must end in `rival`.
  expect(card.textContent).toContain("ui.missWarning.rival");
});

it("offers the choices when the rules are closed, and removes them when the rival leaves", () => {
  show({ turn: 2 });
  table.runAction("rules");
  show({ phase: "choice", choices: ["accept", "again"], moveSeq: 1 });
  // Each call moves the clock on by 200 ms, so it changes the state of the test as well as reading
  // it.
  const offered = () => {
    vi.advanceTimersByTime(200);
    return table.root!.querySelector(".snooker-options") !== null;
  };
  // The rules still cover the table. `prompted` is set only when the options really open, so the
  // prompt isn't used up and can follow once the rules are closed.
  expect(offered()).toBe(false);
  press('[data-action="close-sheet"]');
  expect(offered()).toBe(true);
  const payload = { winnerId: 1, rankings: [1, 2] } as MatchEndedPayload;
  play.raise({ type: "match.ended", payload });
  // The elements are evaluated from left to right, so 200 ms have passed before `overlayOpen` is
  // asked.
  expect([offered(), table.overlayOpen()]).toEqual([false, false]);
});

it("offers the choices when a dialog of the screen closes, and again after a tap on the table", async () => {
  const offered = async () => {
    await vi.advanceTimersByTimeAsync(200);
    return table.root!.querySelector(".snooker-options") !== null;
  };
  // An inert container stands for a dialog that the surrounding screen has opened over the table.
  play.host.container.inert = true;
  show({ phase: "choice", choices: ["accept", "again"], moveSeq: 1 });
  expect(await offered()).toBe(false);
  play.host.container.inert = false;
  // No new state arrives in between; the end of `inert` alone must bring up the choices.
  expect(await offered()).toBe(true);
  press('[data-action="close-sheet"]');
  // The choices have opened by themselves once for `moveSeq` 1, so they stay closed until the
  // player asks for them.
  expect(await offered()).toBe(false);
  // The tap goes straight to `openOptions`, which doesn't look at `prompted`.
  table.els.board!.dispatchEvent(new PointerEvent("pointerup", { bubbles: true }));
  expect(await offered()).toBe(true);
});

it("sends the pressed choice after the sheet has closed, even if the state is repeated", async () => {
  const state = show({ phase: "choice", choices: ["accept", "again"] });
  vi.advanceTimersByTime(200);
  press('[data-value="again"]');
  expect(table.overlayOpen()).toBe(false);
  // Arrives between the press and the delayed sending. The copy is a new object with the same
  // `moveSeq`, and the handler compares that number, so the choice is still sent.
  play.deliver({ ...state });
  await vi.advanceTimersByTimeAsync(FRAME_MS);
  expect(play.hostCalls).toContainEqual(["intent", "choice", 1]);
  // `decidedIn` holds the repeated state, not the one that was pressed, so it equals the current
  // state and `meanwhile` gives null.
  expect(table.presentation().meanwhile!()).toBeNull();
});

it("hides its choices when a shot arrives, but keeps other dialogs open", async () => {
  const balls: BallPosition[] = [[0, 18000, 65000], ...opened.balls.filter(([id]) => id > 5)];
  const state = show({ balls, on: "colour" });
  press('[data-action="snooker-options"]');
  const isOpen = [table.overlayOpen()];
  // The time has run out, and a substitute has played.
  const lastShot = { shooter: 1, seq: 1, penalty: 0 } as SnookerState["lastShot"];
  // With the scene busy, the table takes the balls as still moving when the shot arrives.
  Object.assign(play.scene, { busy: true });
  const played: SnookerState = { ...state, lastShot, moveSeq: 1 };
  play.deliver(played);
  isOpen.push(table.overlayOpen());
  // The rules open after the choices are gone. The old card is no longer connected, so later
  // updates have no reason to close the sheet that replaced it.
  table.runAction("rules");
  await vi.advanceTimersByTimeAsync(2000);
  isOpen.push(table.overlayOpen());
  // The choices are open, then closed by the shot, and the rules are still open two seconds later.
  expect(isOpen).toEqual([true, false, true]);
});

it("shows the selected colour as soon as the balls have stopped", async () => {
  show({});
  const said: unknown[] = [];
  play.host.refreshPresentation = () => {
    const { isBusy, status } = table.presentation();
    // Only texts shown at rest count; what is said while the balls roll is left out.
    if (!isBusy!()) said.push(status(table.state!)?.text);
  };
  const balls: BallPosition[] = [[0, 18000, 65000], ...opened.balls.filter(([id]) => id !== 1)];
  const lastShot = { shooter: 1, seq: 1, penalty: 0 } as SnookerState["lastShot"];
  const potted: SnookerState = { ...opened, phase: "play", hand: null, balls, lastShot };
  Object.assign(play.scene, { busy: true });
  play.deliver(deriveSnookerFields({ ...potted, on: "colour", moveSeq: 1 }));
  await vi.advanceTimersByTimeAsync(FRAME_MS);
  Object.assign(play.scene, { busy: false });
  table.onBoardRest();
  await vi.advanceTimersByTimeAsync(2 * FRAME_MS);
  // The set merges repeated refreshes. If `ui.status.colour` were in it, the status would have
  // asked for a colour for a moment although the aim had already found one.
  expect(new Set(said)).toEqual(new Set(["ui.status.on"]));
});

it("announces who has chosen: the rival after a foul, or chance in a tied frame", () => {
  // Adds the name to the key, because the result must show who is meant.
  play.host.t = (key, values) => (values ? `${key} ${values.name}` : key);
  const { lastMove } = table.describe();
  const chosen = (penalty: number, changes: Partial<SnookerState>) => {
    // With `seq` 1 and `moveSeq` 2, the latest move comes directly after the shot, as a choice
    // does.
    const lastShot = { shooter: 2, seq: 1, penalty } as SnookerState["lastShot"];
    return lastMove!({ ...opened, moveSeq: 2, lastShot, ...changes });
  };
  // Player 2 made the foul, so the choice belongs to the other player, who is the viewer.
  expect(chosen(4, { phase: "play" })).toContain("ui.you");
  // There is no penalty here, but a tied black that is about to be placed also counts as a choice,
  // made by the `tieChooser` of the opening state.
  expect(chosen(0, { phase: "place", tieBlack: true })).toContain("Omid");
});

it("announces a new rack as the latest move, not as a warning too", () => {
  // The verdict is passed as a value to another text, so it must be part of the output to be
  // checked.
  play.host.t = (key, values) => `${key} ${values?.verdict}`;
  const { status, lastMove } = table.describe();
  const lastShot = { shooter: 2, seq: 1, penalty: 0, reason: "stalemate", pots: [] };
  const state = { ...opened, moveSeq: 1, lastShot: lastShot as unknown as SnookerShot };
  expect(lastMove!(state)).toContain("ui.status.stalemate");
  // The new rack has no penalty, so the alert comes from the warning. `isMove` marks that the
  // status repeats the latest move.
  expect(status(state)).toMatchObject({ tone: "alert", isMove: true });
});

it("a tap during the other player's turn shows whose turn it is", () => {
  show({ turn: 2 });
  table.els.board!.dispatchEvent(new PointerEvent("pointerup", { bubbles: true }));
  expect(table.els.toast!.textContent).toBe("errors.not_your_turn");
});

it("a tap while a shot is being sent shows that it waits for its response", () => {
  // The promise never settles, so the shot stays pending for the rest of the test.
  play.host.sendIntent = () => new Promise(() => {});
  show({});
  const touch = (timeStamp: number) => {
    for (const type of ["pointerdown", "pointerup"]) {
      const event = new PointerEvent(type, { bubbles: true });
      // `timeStamp` is a read-only getter on events, so an own property has to cover it.
      Object.defineProperty(event, "timeStamp", { value: timeStamp });
      table.els.board!.dispatchEvent(event);
      // The first `pointerdown` is followed by the shot, so the `pointerup` of that touch already
      // comes while it is pending.
      if (!table.pending) table.send({ type: "shot" });
    }
  };
  touch(1000);
  expect([table.pending, table.isDelayed]).toEqual([true, false]);
  // The second touch comes 800 ms after the first and sends nothing, as the shot is still pending.
  // Only now is the delay shown.
  touch(1800);
  expect(table.isDelayed).toBe(true);
});

it.each([
  ["gives the focus back to whoever plays by keyboard", true],
  ["leaves the focus alone for whoever plays by touch", false],
])("%s after the choices", async (_, byKeyboard) => {
  show({});
  // Focus on a control inside the table is what marks a keyboard player here. In the other row
  // nothing is focused.
  if (byKeyboard) table.root!.querySelector<HTMLElement>(".pool-confirm")!.focus();
  show({ phase: "choice", choices: ["accept", "again"], moveSeq: 1 });
  await vi.advanceTimersByTimeAsync(300);
  press('[data-action="close-sheet"]');
  await vi.advanceTimersByTimeAsync(300);
  // The focus must be back in the controls only if it was there before the choices opened.
  expect(table.els.hud!.contains(document.activeElement)).toBe(byKeyboard);
});

const LAST = { on: "clear", colourOn: BLACK } as const;
/**
 * A position with only the cue ball and the black left. Player 1 is to move unless `turn` says
 * otherwise.
 */
const lastBlack = (own: number, rival: number, turn = 1) =>
  position([WHITE, ON_SPOT], { ...LAST, scores: [own, rival], turn });
/**
 * Runs a move of player 1 through the real rules, so the end reason comes from them and isn't
 * written by hand.
 */
const chosen = (state: SnookerState, move: GameMove) => rules.applyMove(state, 1, move, random);

// For an end on points, a foul has its own text, even if the black fell too. Without a foul, the
// addition appears only if the black is still on the table: potting the pink makes it 6 to 30, and
// the gap of 24 is more than the 7 points of the black. The claim at 30 to 5 has a gap of 25.
// Other reasons get no addition.
it.each<[string, SnookerState, string]>([
  ["black potted", outcome(lastBlack(20, 5), { firsts: [12], pots: [12] }), "on frame points"],
  [
    "own foul on the black",
    outcome(lastBlack(9, 5), {}),
    "on frame points · after your foul on the last black",
  ],
  [
    "rival's foul, with the black potted too",
    outcome(lastBlack(9, 5, 2), { firsts: [12], pots: [12, 0] }),
    "on frame points · after {{name}}’s foul on the last black",
  ],
  [
    "pink potted, but too far behind",
    outcome(
      position([WHITE, [PINK, 18000, 18000], ON_SPOT], {
        ...LAST,
        colourOn: PINK,
        scores: [0, 30],
      }),
      { firsts: [PINK], pots: [PINK] },
    ),
    "on frame points · with a gap that the black couldn’t close",
  ],
  [
    "frame claimed",
    chosen(lastBlack(30, 5), { type: "choice", option: "claim" }),
    "on frame points · with a gap that the black couldn’t close",
  ],
  [
    "third full-ball miss",
    outcome(position([WHITE, [1, 9000, 40000]], { misses: 2, fullMisses: 2 }), {}),
    "after three full-ball misses from the restored position",
  ],
  ["resignation", chosen(opened, { type: "resign" }), "by concession"],
])("says why a frame has ended: %s", (_, state, reason) => {
  // Uses the English texts instead of keys, so the joined subtitle is checked as it reads.
  readEnglish(play.host, { ...en.ui, ...en.ui.reason });
  expect(table.describe().outcome(state)?.subtitle).toBe(reason);
});
