// @vitest-environment happy-dom
import { afterEach, expect, it } from "vitest";
import { DEVICE_PROFILES } from "@/runtime/device/profiles";
import { localTables } from "./localPlay";
import { phasedRules, place } from "./testRules";
import { BOT_THINKS_MS, createDevice, leaveTables } from "./testTable";

afterEach(leaveTables);

/** A game whose profile hides the hands; the rules stay those of tic-tac-toe. */
const SECRET_GAME = "haftkhabis";

function kind(gameId = "tictactoe") {
  return localTables(gameId, 2, DEVICE_PROFILES[gameId]!.turnModel);
}

it("gives each seat its time, plays missed turns and ends the game at the third", async () => {
  const device = createDevice();
  const { clock, board } = device;
  const session = await device.open(kind());
  const TURN_MS = 30_000;
  const start = clock.now();
  expect(session.view.get()).toMatchObject({ status: "ready", deadline: start + TURN_MS });

  for (const missed of [1, 2]) {
    await clock.advance(TURN_MS);
    expect(session.view.get()).toMatchObject({ thinking: [1], missedTurns: { 1: missed } });
    expect(board.states.at(-1)![1].deadline).toBeNull();
    expect(await device.play(place(2, 2))).toBe("refused");
    await clock.advance(BOT_THINKS_MS);
    expect(session.view.get()).toMatchObject({ thinking: [], turnSeat: 2, playedFor: { seat: 1 } });
    expect(await device.play(place(0, missed))).toBe("accepted");
    expect(session.view.get().deadline).toBe(clock.now() + TURN_MS);
  }
  await clock.advance(TURN_MS);
  expect(session.view.get()).toMatchObject({
    deadline: null,
    result: { rankings: [2, 1], reason: "timeout" },
  });
});

it("covers the board until the next player has the device, also after a reload", async () => {
  const device = createDevice({ gameId: SECRET_GAME });
  const { clock, board } = device;
  let session = await device.open(kind(SECRET_GAME), { gameId: SECRET_GAME });
  expect(session.view.get().handoff).toBeNull();
  await device.play(place(0, 0));
  const delivered = board.states.length;
  expect(session.view.get().handoff?.seat).toBe(2);
  await clock.advance(600_000);
  expect(board.states).toHaveLength(delivered);
  expect(await device.play(place(1, 1))).toBe("refused");

  session.leave();
  session = await device.open(kind(SECRET_GAME), { gameId: SECRET_GAME });
  expect(session.view.get()).toMatchObject({ status: "ready", state: null, handoff: { seat: 2 } });
  session.view.get().handoff?.taken();
  const seconds = DEVICE_PROFILES[SECRET_GAME]!.turnSeconds;
  expect(session.view.get()).toMatchObject({
    handoff: null,
    deadline: clock.now() + seconds * 1000,
  });
  expect(await device.play(place(1, 1))).toBe("accepted");
});

it("has no table for a game whose clock runs for everyone", async () => {
  const device = createDevice({ rules: phasedRules });
  const session = await device.open(kind());
  expect(session.view.get().status).toBe("unsupported");
});
