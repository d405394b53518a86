/*
 * Drives a looping sound frame by frame on a fake audio context. `loop` builds a fresh set of
 * fakes for each use, and `heard` records what reaches them: the last volume asked for, and starts
 * minus stops. The tests call `update` with chosen frame times and then read `heard` or the
 * samples.
 */
import { expect, it } from "vitest";
import { createLoopingSound } from "./loopingSound";

function loop() {
  // A ramp from 0 to almost 1, so the jump from the last sample back to the first is as large as
  // possible.
  const samples = Float32Array.from({ length: 480 }, (_, at) => at / 480);
  const roll = { getChannelData: () => samples };
  const files = new Map([["roll", roll]]);
  const heard = { volume: 0, playing: 0 };
  const parameter = (name?: "volume") => ({
    value: 0,
    setTargetAtTime(value: number) {
      if (name) heard[name] = value;
    },
  });
  const node = () => ({ connect: (next: unknown) => next, disconnect() {} });
  const context = {
    currentTime: 0,
    createGain: () => ({ ...node(), gain: parameter("volume") }),
    createBufferSource: () => ({
      ...node(),
      playbackRate: parameter(),
      start: () => void heard.playing++,
      stop: () => void heard.playing--,
    }),
  };
  const scene = { cache: { audio: files }, sound: { context, destination: {} } };
  return { files, roll, samples, heard, follow: createLoopingSound(scene as never, "roll") };
}

it("changes the volume at the same speed on all screens, and stops at once", () => {
  const [fast, slow] = [loop(), loop()];
  for (let frame = 0; frame < 6; frame++) fast.follow.update(true, 0.6, 1, 16);
  // Six frames of 16 ms equal one of 96 ms, just below the limit of 100: 0.6 * (1 - exp(-96 / 70))
  // is about 0.448.
  slow.follow.update(true, 0.6, 1, 96);
  expect(fast.heard.volume).toBeCloseTo(0.45, 2);
  expect(slow.heard.volume).toBeCloseTo(fast.heard.volume, 10);
  expect(fast.heard.playing).toBe(1);
  fast.follow.update(false, 0.6, 1, 16);
  expect(fast.heard.playing).toBe(0);
});

it("starts when its file has loaded late", () => {
  const { files, roll, heard, follow } = loop();
  files.clear();
  follow.update(true, 0.6, 1, 16);
  expect(heard.playing).toBe(0);
  files.set("roll", roll);
  follow.update(true, 0.6, 1, 16);
  expect(heard.playing).toBe(1);
});

it("each loop starts where the last one ended", () => {
  const { samples, follow } = loop();
  follow.update(true, 0.6, 1, 16);
  // For the first sample, `at(-1)` is the last one, so the seam is measured too.
  const steps = samples.map((sample, at) => Math.abs(sample - samples.at(at - 1)!));
  expect(Math.max(...steps)).toBeLessThan(0.04);
});
