// @vitest-environment happy-dom
import { expect, test } from "vitest";
import type { GamePackage } from "../src/runtime/contract";
import type { GameState } from "../src/runtime/rules/state";
import type { BaseGameModule } from "../src/runtime/table/baseGameModule";
import { soundBytes, soundFiles } from "./files";
import { gameSounds } from "./games";
import { palette, type SoundName } from "./palette/palette";
import { likeness, patternOf } from "./synth/likeness";
import { centroid, decibels, loudness, onPhone, peakOf } from "./synth/measure";
import { render, wantedLoudness } from "./synth/render";
import type { Sound } from "./synth/sound";

const tables = import.meta.glob<GamePackage>("../src/games/*/package.ts", {
  import: "default",
  eager: true,
});

const samplesOf = new Map(
  Object.entries<Sound>(palette).map(([name, sound]) => [name as SoundName, render(sound)]),
);

test("every sound that a game's table plays is generated", () => {
  const made = new Set(soundFiles.map(({ address }) => address));
  const asked = Object.values(tables).flatMap(({ gameId, createModule }) => {
    const table = createModule() as BaseGameModule<GameState>;
    const { assetBase = `/game-assets/${gameId}/`, sfxFiles } = table.shellConfig();
    return Object.values(sfxFiles).map((name) => assetBase + name);
  });
  expect(asked).not.toEqual([]);
  expect(asked.filter((address) => !made.has(address))).toEqual([]);
});

const LOST_ON_PHONE_DB = 5.5;
const TOO_ALIKE = 0.85;

test("every sound is free of clicks, loud enough and audible on a phone's speaker", () => {
  const faults = Object.entries<Sound>(palette).flatMap(([name, sound]) => {
    const samples = samplesOf.get(name as SoundName)!;
    const holds = {
      "peak below -3 dB": decibels(peakOf(samples)) <= -3,
      "equal loudness": Math.abs(loudness(samples, sound.rate) - wantedLoudness(sound)) < 0.5,
      "heard on a phone's speaker":
        loudness(onPhone(samples, sound.rate), sound.rate) >
        wantedLoudness(sound) - LOST_ON_PHONE_DB,
      warmth: centroid(samples, sound.rate) < 2300,
      "no click at its ends": clickAtEnds(samples, sound.loop !== undefined) < 0.001,
    };
    return Object.entries(holds).flatMap(([rule, kept]) => (kept ? [] : `${name}: ${rule}`));
  });
  expect(faults).toEqual([]);
});

test("no two sounds of a game are too similar on a phone's speaker", () => {
  const patterns = new Map(
    Object.entries<Sound>(palette)
      .filter(([, { loop }]) => !loop)
      .map(([name, sound]) => [
        name as SoundName,
        patternOf(samplesOf.get(name as SoundName)!, sound.rate),
      ]),
  );
  const alike = Object.entries(gameSounds).flatMap(([game, sounds]) => {
    const own = [...new Set(Object.values(sounds))].filter((name) => patterns.has(name));
    return own.flatMap((name, index) =>
      own
        .slice(index + 1)
        .filter((other) => likeness(patterns.get(name)!, patterns.get(other)!) > TOO_ALIKE)
        .map((other) => `${game}: ${name} and ${other}`),
    );
  });
  expect(alike).toEqual([]);
});

test("compression to half the size adds hardly any noise", async () => {
  const files = soundFiles.filter(({ address }) => address.endsWith(".wav"));
  const quiet = await Promise.all(
    Array.from(new Map(files.map((file) => [file.sound, file])).values(), async (file) => {
      const whole = Buffer.from(await soundBytes(file));
      const bytes = whole.subarray(whole.indexOf("data") + 8);
      let hiss = 0;
      let sound = 0;
      samplesOf.get(file.sound)!.forEach((sample, i) => {
        const code = ~bytes[i]! & 255;
        const size = ((((code & 15) << 3) + 132) << ((code >> 4) & 7)) - 132;
        hiss += (sample - ((code & 128 ? -1 : 1) * size) / 32_768) ** 2;
        sound += sample ** 2;
      });
      return 10 * Math.log10(sound / hiss) < 30 ? file.address : "";
    }),
  );
  expect(quiet.filter(Boolean)).toEqual([]);
});

/**
 * The largest step in the signal at the start or end, which is heard as a click. In a loop, steps
 * as large as elsewhere in the sound are allowed.
 */
function clickAtEnds(samples: Float64Array, loops: boolean): number {
  if (!loops) return Math.max(Math.abs(samples[0]!), Math.abs(samples.at(-1)!));
  const largestStep = samples.reduce(
    (most, sample, i) => Math.max(most, Math.abs(sample - (samples[i - 1] ?? sample))),
    0,
  );
  return Math.max(0, Math.abs(samples[0]! - samples.at(-1)!) - largestStep);
}
