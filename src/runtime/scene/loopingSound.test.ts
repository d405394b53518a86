import { expect, it } from "vitest";
import { createLoopingSound } from "./loopingSound";

function loop() {
  const audio = { exists: () => true };
  const sound = {
    volume: 0,
    isPlaying: false,
    setVolume: (volume: number) => {
      sound.volume = volume;
    },
    setRate: () => {},
    play: () => {
      sound.isPlaying = true;
    },
    stop: () => {
      sound.isPlaying = false;
    },
  };
  const scene = {
    cache: { audio },
    sound: { locked: false, add: () => sound },
  };
  return { audio, sound, follow: createLoopingSound(scene as never, "roll") };
}

it("swells at the same pace on fast and slow screens, and stops at once", () => {
  const [fast, slow] = [loop(), loop()];
  for (let frame = 0; frame < 6; frame++) fast.follow.update(true, 0.6, 1, 16);
  slow.follow.update(true, 0.6, 1, 96);
  expect(fast.sound.volume).toBeCloseTo(0.45, 2);
  expect(slow.sound.volume).toBeCloseTo(fast.sound.volume, 10);
  fast.follow.update(false, 0.6, 1, 16);
  expect(fast.sound.isPlaying).toBe(false);
});

it("joins in when its file comes late", () => {
  const { audio, sound, follow } = loop();
  audio.exists = () => false;
  follow.update(true, 0.6, 1, 16);
  audio.exists = () => true;
  follow.update(true, 0.6, 1, 16);
  expect(sound.isPlaying).toBe(true);
});
