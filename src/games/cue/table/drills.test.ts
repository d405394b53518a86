// @vitest-environment happy-dom
import { expect, it } from "vitest";
import * as pool from "../../pool/drills/drills";
import { sessions as poolSessions } from "../../pool/drills/session";
import { PoolDrillModule } from "../../pool/drills/table";
import * as snooker from "../../snooker/drills/session";
import { SnookerDrillModule } from "../../snooker/drills/table";
import { aimAnew, createAiming, shotOf } from "./aiming";

const DRILLS = [
  ...pool.DRILLS.map((drill) => [drill, poolSessions, new PoolDrillModule()] as const),
  ...snooker.DRILLS.map((drill) => [drill, snooker.sessions, new SnookerDrillModule()] as const),
];

it.each(DRILLS)("can't be solved with the default strike: %s", (drill, sessions, table) => {
  const session = sessions.createSession()!;
  session.dispatch({ type: "practice", drill });
  const aiming = createAiming<never>(table.aimingRules() as never);
  for (const opening of [0, 1, 2]) {
    aimAnew(aiming, session.state() as never, opening);
    const { shot } = shotOf(aiming, aiming.strike.power)!;
    session.dispatch(shot);
    expect(session.state()).toMatchObject({ feedback: "miss", lastShot: { pots: [] } });
    session.dispatch({ type: "practice", drill });
  }
});
