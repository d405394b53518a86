import { expect, test } from "vitest";
import { GAME_IDS } from "@/catalog/games";
import { soundFiles } from "./files";
import { palette } from "./palette/palette";
import { centroid, decibels, loudness, peakOf } from "./synth/measure";
import { render, wantedLoudness } from "./synth/render";
import type { Sound } from "./synth/sound";

test("every sound that a game names is made", () => {
  const modules = import.meta.glob("../src/games/*/sounds.ts", { eager: true });
  const made = new Set(soundFiles.map(({ address }) => address));
  const asked = Object.entries(modules).flatMap(([path, exports]) => {
    const game = path.split("/").at(-2)!;
    if (!GAME_IDS.some((id) => id === game)) return [];
    const names = JSON.stringify(exports).match(/sfx-[\w-]+\.(wav|mp3)/g) ?? [];
    return names.map((name) => `/game-assets/${game}/${name}`);
  });
  expect(asked).not.toEqual([]);
  expect(asked.filter((address) => !made.has(address))).toEqual([]);
});

test("every sound is clean, warm and as loud as the others", () => {
  const faults = Object.entries<Sound>(palette).flatMap(([name, sound]) => {
    const samples = render(sound);
    const holds = {
      "peak below -3 dB": decibels(peakOf(samples)) <= -3,
      "equal loudness": Math.abs(loudness(samples, sound.rate) - wantedLoudness(sound)) < 0.5,
      warmth: centroid(samples, sound.rate) < 2300,
      "no click at its ends": clickAtEnds(samples, sound.loop !== undefined) < 0.001,
    };
    return Object.entries(holds).flatMap(([rule, kept]) => (kept ? [] : `${name}: ${rule}`));
  });
  expect(faults).toEqual([]);
});

/** How far the sound jumps where it begins and ends; a loop may move on there as it does elsewhere. */
function clickAtEnds(samples: Float64Array, loops: boolean): number {
  if (!loops) return Math.max(Math.abs(samples[0]!), Math.abs(samples.at(-1)!));
  const largestStep = samples.reduce(
    (most, sample, i) => Math.max(most, Math.abs(sample - (samples[i - 1] ?? sample))),
    0,
  );
  return Math.max(0, Math.abs(samples[0]! - samples.at(-1)!) - largestStep);
}
