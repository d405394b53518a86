// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { expectEveryMomentSaved } from "@/runtime/solo/testRuns";
import type { FootballControl } from "./field";
import { stepFootball } from "./physics";
import { readFootballState } from "./savedState";
import { FootballSession } from "./session";
import solo from "./solo";
import { createFootballState, type FootballState } from "./state";

const STEP = 1 / 120;

/**
 * The session works on this same object, so a test can change `state` directly and see the effect.
 * Read the ball through `state` each time, because starting a mode replaces it.
 */
function open(changes: Partial<FootballState> = {}) {
  const state = Object.assign(createFootballState(), changes);
  const session = FootballSession(state);
  const send = (type: string, more: object = {}) => session.dispatch({ type, ...more });
  const hold = (key: FootballControl, active = true) => send("control", { key, active });
  // Rounds to whole steps: 0.3 seconds become 36 calls, whatever the division leaves as a rounding
  // error.
  const wait = (seconds: number) => {
    for (let step = 0; step < Math.round(seconds / STEP); step++) session.advance!(STEP);
  };
  return { state, session, send, hold, wait };
}

/** Runs after the ball and kicks, which is enough to beat the rival. */
function chase({ state, hold }: ReturnType<typeof open>): void {
  const [{ x, charging, cooldown }] = state.players;
  const { ball } = state;
  // Aims for a spot 26 to the left of the ball, with a tolerance of 6 to avoid trembling. With the
  // ball at 200 and the player at 150, the gap is 24, so "right" is held.
  const gap = ball.x - 26 - x;
  hold("left", gap < -6);
  hold("right", gap > 6);
  const isAtFoot = Math.abs(gap) < 22 && ball.y > 270;
  // Once the press is charging, the next call releases the key, and the release is what kicks.
  hold("kick", isAtFoot && !charging && cooldown === 0);
  hold("jump", Math.abs(gap) < 30 && ball.y < 250 && ball.y > 190);
}

/**
 * The time limit makes a match without an end return in another phase, so that the test fails
 * instead of hanging.
 */
function playMatch(game: ReturnType<typeof open>, seconds = 900): FootballState {
  const { state, session } = game;
  for (let step = 0; step < seconds / STEP && state.phase !== "result"; step++) {
    // New inputs come every sixth step, which is 20 times per second of game time.
    if (step % 6 === 0) chase(game);
    session.advance!(STEP);
  }
  return state;
}

const trained = { tutorialDone: true };

it("each kind of rival can be beaten by running and kicking", () => {
  const game = open(trained);
  for (const profile of ["balanced", "defensive", "attacking"]) {
    // "start" is also accepted in the result phase. The profile follows from the number of
    // recorded matches, so each finished match moves on to the next one.
    game.send("start");
    expect(game.state.profile).toBe(profile);
    expect(playMatch(game).phase).toBe("result");
  }
  const { records } = game.state;
  expect([records.matches, records.wins >= 2]).toEqual([3, true]);
  expect(readFootballState(game.session.snapshot())).not.toBeNull();
});

it("a player who does nothing loses", () => {
  const { state, send, wait } = open(trained);
  send("start");
  // Ends after 600 seconds at the latest; the check of the phase then fails.
  for (let second = 0; second < 600 && state.phase !== "result"; second++) wait(1);
  expect([state.phase, state.scorer, state.records]).toEqual([
    "result",
    1,
    { matches: 1, wins: 0, streak: 0, bestStreak: 0, bestMargin: 0 },
  ]);
});

it("a longer press kicks harder, once per press, and not during a kick-off", () => {
  const kick = (seconds: number) => {
    const { state, send, hold, wait } = open(trained);
    send("start", { practice: true });
    Object.assign(state.ball, { x: 130, y: 300 });
    hold("kick");
    wait(seconds);
    // The ball has moved during the press, so it is put back at rest right before the release.
    // Otherwise its own speed would mix with that of the kick.
    Object.assign(state.ball, { x: 130, y: 300, vx: 0, vy: 0 });
    hold("kick", false);
    return [Math.round(state.ball.vx), Math.round(state.ball.vy), state.cues.charged];
  };
  // The long press gives less speed sideways but more in total: about 513 instead of 382.
  expect(kick(0)).toEqual([305, -230, 0]);
  expect(kick(0.6)).toEqual([280, -430, 1]);

  const { state, send, hold, wait } = open(trained);
  send("start");
  hold("kick");
  wait(0.3);
  hold("kick", false);
  wait(1);
  // The key was pressed and released within the kick-off, so nothing was counted.
  expect([state.phase, state.kicks[0]]).toEqual(["playing", 0]);
  hold("kick");
  hold("kick", false);
  // The ball is out of reach, so this counts as a kick and as a miss, and the cooldown starts.
  expect([state.kicks[0], state.misses[0], state.players[0].cooldown]).toEqual([1, 1, 0.36]);
  // This press begins during the cooldown. Holding it for 0.5 seconds outlasts the 0.36, but the
  // count must still stay at 1.
  hold("kick");
  wait(0.5);
  hold("kick", false);
  expect(state.kicks[0]).toBe(1);
});

it("a press that came slightly too early still jumps as soon as possible", () => {
  const { state, send, hold, wait } = open(trained);
  send("start", { practice: true });
  const press = (after: number) => {
    hold("jump");
    wait(STEP);
    hold("jump", false);
    wait(after);
    // Read after the first jump, so the difference shows only whether the second press led to a
    // jump.
    const before = state.cues.jump;
    hold("jump");
    wait(0.15);
    hold("jump", false);
    // Lets the player land before the next measurement starts.
    wait(1);
    return state.cues.jump - before;
  };
  // After 0.74 seconds the player is about to land and the press is remembered; after 0.3 it is
  // forgotten before the landing.
  expect([press(0.74), press(0.3)]).toEqual([1, 0]);
});

it("counts a goal once the whole ball is in, and frees a stuck ball", () => {
  const { state, send, wait } = open(trained);
  send("start");
  // Waits until the kick-off is over, as goals count during play.
  wait(0.7);
  const place = (x: number, y: number) => Object.assign(state.ball, { x, y, vx: 0, vy: 0 });
  place(345, 180);
  wait(STEP);
  expect(state.scoreline).toEqual([0, 0]);
  place(348.5, 300);
  wait(STEP);
  expect([state.scoreline, state.scorer, state.phase]).toEqual([[1, 0], 0, "goal"]);
  wait(0.9);
  expect(state.phase).toBe("kickoff");
  wait(0.7);
  // The rival never reaches its next decision, so it makes no new move towards the ball that could
  // free it.
  state.brain.next = Infinity;
  place(180, 305);
  for (let second = 0; second < 9 && state.phase === "playing"; second++) wait(1);
  // The new kick-off has the reason "pin" and leaves the score as it was.
  expect([state.kickoffReason, state.recoveries, state.scoreline]).toEqual(["pin", 1, [1, 0]]);
});

it("the drills teach to move, jump, kick and kick hard, with the ball always in reach", () => {
  // Without the finished tutorial, "start" leads to the tutorial instead of a match.
  const { state, send, hold, wait } = open();
  send("start");
  const press = (key: FootballControl, seconds: number) => {
    hold(key);
    wait(seconds);
    hold(key, false);
  };
  const atFoot = () =>
    Object.assign(state.ball, { x: state.players[0].x + 24, y: 303, vx: 0, vy: 0 });
  expect([state.phase, state.tutorialStep]).toEqual(["tutorial", 0]);
  // A ball in the goal must not block the tutorial.
  Object.assign(state.ball, { x: 12, y: 305 });
  press("right", 0.3);
  expect(state.tutorialStep).toBe(1);
  press("jump", 0.05);
  wait(1);
  atFoot();
  press("kick", 0.05);
  expect(state.tutorialStep).toBe(3);
  const gap = () => Math.abs(state.ball.x - state.players[0].x);
  // The shot stays visible until it lands; then a new ball drops.
  wait(0.45);
  expect(gap()).toBeGreaterThan(120);
  wait(0.3);
  expect(gap()).toBeLessThan(40);
  // A new ball also drops when the ball has rolled away.
  state.ball.x = state.players[0].x + 70;
  wait(0.5);
  expect(gap()).toBeLessThan(40);
  press("right", 0.4);
  expect(gap()).toBeLessThan(50);
  hold("kick");
  wait(0.5);
  // The ball moves while the kick charges, so it has to be back at the foot for the release.
  atFoot();
  hold("kick", false);
  expect([state.tutorialStep, state.tutorialDone]).toEqual([4, true]);
});

it("drills don't change the records, and the comeback starts two goals behind", () => {
  const game = open();
  game.send("start", { drill: "comeback" });
  expect(game.state.scoreline).toEqual([0, 2]);
  playMatch(game);
  expect([game.state.phase, game.state.records.matches]).toEqual(["result", 0]);
  // The comeback ends the run but doesn't count as a completed match.
  expect([game.session.completed!(), game.session.runEnded!()]).toEqual([false, true]);
  game.send("start", { drill: "header" });
  expect([game.state.phase, game.state.ball.y]).toEqual(["practice", 90]);
  // "start" is ignored during practice, so the drill goes on.
  game.send("start");
  expect(game.state.phase).toBe("practice");
});

it("ignores invalid durations", () => {
  const { state, send } = open(trained);
  send("start");
  // The last value is slightly more than one step of 1/120, about 0.00833. A refused duration must
  // leave the time at exactly 0.
  for (const seconds of [0, -1, Number.NaN, Infinity, 0.0084]) stepFootball(state, seconds);
  expect(state.time).toBe(0);
});

it("refuses impossible saves, and accepts those from before there were drills", () => {
  const { state, session, send, wait } = open(trained);
  send("start");
  wait(3);
  const saved = session.snapshot() as FootballState;
  expect(readFootballState(saved)).toEqual(saved);
  // Drops the field to imitate an older save.
  const { drill, ...old } = saved;
  expect(solo.createSession(old)?.state()).toMatchObject({ drill: null, time: state.time });
  const [person, rival] = saved.players;
  // Each change breaks one rule. The result of 5:1, for example, fails because the records contain
  // no win, and `misses` because the player has not kicked yet.
  for (const change of [
    { scoreline: [5, 5] },
    { phase: "goal", scorer: null },
    { phase: "result", scorer: 0, scoreline: [5, 1], resultCommitted: true },
    { drill: "header" },
    { misses: [1, 0] },
    { players: [{ ...person, charge: 0.2 }, rival] },
    { brain: { ...saved.brain, observedAt: 99 } },
    { extra: 1 },
  ]) {
    expect(readFootballState({ ...saved, ...change }), JSON.stringify(change)).toBeNull();
  }
});

it("a restored match continues exactly like the original", () => {
  const first = open(trained);
  first.send("start");
  playMatch(first, 20);
  for (let save = 0; save < 12; save++) {
    playMatch(first, 0.31);
    // Restoring a save releases the inputs. The first game must do the same, or a held key would
    // make the two differ.
    first.session.cancelInput!();
    const saved = solo.createSession(first.session.snapshot())!;
    const second = open(saved.state() as unknown as FootballState);
    // Both calls count their steps from 0, so `chase` sets the inputs at the same moments in both
    // games.
    playMatch(second, 5);
    playMatch(first, 5);
    expect(second.state).toEqual(first.state);
  }
});

it("can be restored at every moment of a match", () => {
  const keys = ["left", "right", "jump", "kick"];
  expectEveryMomentSaved(solo, {
    runs: 4,
    seconds: 60,
    every: 53,
    act: (random) => ({
      type: "control",
      key: keys[Math.floor(4 * random())],
      active: random() < 0.6,
    }),
  });
});
