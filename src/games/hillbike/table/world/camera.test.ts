/*
 * Replays recorded rides and checks the camera against the jumps in them. Each frame advances the
 * session, aims the camera and stores a copy of the view. At a landing, the bike's position is
 * projected into the view of 30 frames earlier, and has to lie within its free area.
 */
import { expect, it } from "vitest";
import { courseById } from "../../courses";
import { createHillSession } from "../../session";
import { createHillState, startCourse } from "../../state";
import { HELD, STAR_RIDES, toGreen } from "../../testRides";
import { aimCamera } from "./camera";
import { createView, toX, toY, VIEW_WIDTH } from "./view";

const FRAMES_A_SECOND = 60;
const NOTICE_FRAMES = FRAMES_A_SECOND / 2;
/** The free space between strip and pads on a phone of 320 × 568 pixels. */
const SMALLEST = { height: 768, top: 130, bottom: 496 };

it.each([1, 5, 11, 17])("on course %i, a landing is visible half a second before", (id) => {
  const state = createHillState();
  startCourse(state, id, "race");
  const session = createHillSession(state);
  toGreen(session);
  const course = courseById(id);
  const view = Object.assign(createView(), SMALLEST);
  aimCamera(view, course, state.bikes[0], null);
  const seen: (typeof view)[] = [];
  const missed: string[] = [];
  let flights = 0;
  for (const held of STAR_RIDES[id]!) {
    session.dispatch({ type: "control", ...HELD[held] });
    // Each recorded input is held for a fifth of a second, which is 12 frames.
    for (let frame = 0; frame < FRAMES_A_SECOND / 5; frame++) {
      const { airborne, landingSeq } = state.bikes[0];
      session.advance(1 / FRAMES_A_SECOND);
      const bike = state.bikes[0];
      view.x = bike.x;
      aimCamera(view, course, bike, 1 / FRAMES_A_SECOND);
      seen.push({ ...view });
      // Short hops don't count, only landings after a longer flight.
      if (bike.landingSeq === landingSeq || airborne < 0.7) continue;
      flights += 1;
      const before = seen.at(-1 - NOTICE_FRAMES)!;
      const [x, y] = [toX(before, bike.x), toY(before, bike.y)];
      const isInView = x < VIEW_WIDTH && y > view.top && y < view.bottom;
      if (!isInView) missed.push(`${bike.x.toFixed()} m: ${x.toFixed()}, ${y.toFixed()}`);
    }
  }
  expect(missed).toEqual([]);
  // Without enough long jumps, the empty list above would prove nothing.
  expect(flights).toBeGreaterThan(3);
});
