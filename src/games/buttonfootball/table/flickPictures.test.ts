/*
 * Compares what the table shows with what the rules compute. The guide's prediction is held
 * against the full simulation, and a replay against the recorded result of a flick. The last group
 * checks that the conversions between pitch, screen and pull distance fit together.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { simulateFlick } from "../flick";
import { DISC_RADIUS, kickoffLayout, type Point } from "../pitch";
import rules from "../rules";
import { predictFlick } from "./prediction";
import { replayFlick } from "./replay";
import { degreesOf, fromBoard, headingOfDegrees, pullPower, toBoard } from "./view";

const away = ([x, y]: Readonly<Point>, [toX, toY]: Readonly<Point>) => Math.hypot(toX - x, toY - y);

describe("the guide", () => {
  it("ends where a disc stops if it hits nothing else, also after a bounce", () => {
    const layout = kickoffLayout(0);
    let free = 0;
    // Steps of 97 give 85 headings around the circle, so 340 flicks with the four powers.
    for (let heading = 0; heading < 8192; heading += 97) {
      for (const power of [1, 30, 60, 100]) {
        const contacts: string[] = [];
        const contact = ({ kind }: { kind: string }) => contacts.push(kind);
        const result = simulateFlick(layout, 3, heading, power, { contact });
        const { path, contact: met } = predictFlick(layout, 3, heading, power);
        // Only flicks without a predicted contact are compared, and only if the simulation has at
        // most one contact, with a board.
        if (met || contacts.some((kind) => kind !== "board") || contacts.length > 1) continue;
        free += 1;
        // After a bounce, the prediction may be off by up to a quarter of a tick's distance more.
        const room = (2 * DISC_RADIUS) / (contacts.length === 0 ? 10 : 5);
        expect(away(path.at(-1)!, result.layout[3]!)).toBeLessThan(room);
      }
    }
    // Keeps the test from passing just because nearly all flicks were skipped.
    expect(free).toBeGreaterThan(100);
  });

  it("shows the path of the ball into the goal", () => {
    const layout = kickoffLayout(0);
    // Lines up the other discs at y = 44000, away from the shot. Disc 4 and the ball keep their
    // places.
    for (const body of [0, 1, 2, 3, 5, 6, 7, 8, 9]) layout[body] = [3000 + 2500 * body, 44000];
    const { contact } = predictFlick(layout, 4, 0, 100);
    expect(contact?.body).toBe(10);
    expect(contact?.line.at(-1)).toEqual([15000, -751]);
  });
});

describe("the replay of a flick", () => {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const start = rules.initialState([1, 2], {}, random);
  const move = { type: "flick", piece: 4, aim: 100, power: 80 };
  const flick = rules.applyMove(start, start.turn!, move, random).lastFlick!;

  it("matches the server's result", () => {
    const { exact, frames } = replayFlick(flick);
    expect(exact).toBe(true);
    // There is one frame more than ticks, so each tick is a step between two frames.
    expect(frames).toHaveLength(flick.ticks + 1);
  });

  // The first record has a valid flick but a wrong end, the second an aim below the valid range.
  it.each([
    ["ends elsewhere", { to: flick.from }],
    ["cannot be played", { aim: -1 }],
  ])("moves directly to its end if the record %s", (_name, fault) => {
    const record = { ...flick, ...fault };
    const { exact, frames, contacts } = replayFlick(record);
    expect({ exact, contacts }).toEqual({ exact: false, contacts: [] });
    // The record's end wins over the simulation, so the picture still agrees with the recorded
    // state. Frames hold the coordinates in one flat list.
    expect(frames.at(-1)).toEqual(record.to.flat());
  });
});

describe("the board's view", () => {
  it.each([false, true])("converts points in both directions (turned: %s)", (isTurned) => {
    expect(fromBoard(isTurned, toBoard(isTurned, [4000, 9000]))).toEqual([4000, 9000]);
    // On a turned board, half of the 8192 headings is what points to 0 degrees.
    expect(degreesOf(isTurned, isTurned ? 4096 : 0)).toBe(0);
    for (const degrees of [0.25, 90, 359.75]) {
      expect(degreesOf(isTurned, headingOfDegrees(isTurned, degrees))).toBe(degrees);
    }
  });

  it("gives soft flicks most of the pulling distance", () => {
    // Half the distance gives a power of 34 rather than about 50. Values outside 0 to 1 are
    // limited, and the weakest pull still has a power of 1.
    expect([-1, 0, 0.5, 1, 3].map(pullPower)).toEqual([1, 1, 34, 100, 100]);
  });
});
