/*
 * Turns the shared hex colour tokens into integers and mixes them into the colours of the riders,
 * the balloons, the environments and the special surfaces. The tables are built once, when the
 * module loads. `surfaceLook` and `dustOf` then choose from them for one spot of the course: a
 * special surface wins over the environment's palette, and a kind of `null` falls back to it.
 * `hashNoise` lets the painters scatter details repeatably without storing anything.
 */
import { mixColors } from "@/runtime/scene/mixColors";
import { AVATAR_COLORS, GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import type { Environment, SurfaceKind } from "../../course";

type GameColor = keyof typeof GAME_COLORS;

export const color = (name: GameColor) => hexColorToInt(GAME_COLORS[name]);
const avatar = (index: number) => hexColorToInt(AVATAR_COLORS[index]!);
const seat = (index: number, tone: "color" | "dark" | "soft") =>
  hexColorToInt(SEAT_PALETTE[index]![tone]);

/**
 * Padding keeps leading zeros, without which the colour would be misread: 0x00ff00 gives "ff00"
 * and then "#00ff00".
 */
export const cssColor = (value: number) => `#${value.toString(16).padStart(6, "0")}`;

/** The player's red, then the rivals' green and amber. */
export const RIDER_COLORS = [0, 2, 3].map((index) => seat(index, "color"));

const BALLOON_COLORS = [2, 1, 5, 3, 4, 6].map(avatar);
/**
 * Wraps around after the last colour, so with six entries index 7 gets the same colour as index 1.
 * The index must be a whole number that isn't negative.
 */
export const balloonColor = (index: number) => BALLOON_COLORS[index % BALLOON_COLORS.length]!;

export interface Palette {
  sky: number;
  /** From the surface down. */
  strata: readonly number[];
  crust: number;
  rim: number;
  /**
   * Colour of the grass, while `blades` sets how much of it there is: at 0.6, about 60% of the
   * ground samples grow a blade.
   */
  blade: number;
  /** Density of the grass, from 0 to 1. */
  blades: number;
  speck: number;
  dust: number;
  silhouette: number;
}

/**
 * These shorthands are read while the tables below are being built, so they must stay above them.
 */
const [shadow, ivory, brass] = [color("frameShadow"), color("tileIvory"), color("brass")];
const [earth, light, jade] = [color("boardDark"), color("boardLight"), color("boardJade")];
const [soil, leaf] = [avatar(0), avatar(6)];
const [night, dusk] = [seat(1, "dark"), seat(0, "soft")];

/**
 * `paintStrata` takes one entry of `strata` per layer, so each environment needs five of them.
 */
export const PALETTES: Readonly<Record<Environment, Palette>> = {
  forest: {
    sky: ivory,
    strata: [
      soil,
      earth,
      mixColors(soil, shadow, 25),
      mixColors(earth, shadow, 40),
      mixColors(soil, shadow, 50),
    ],
    crust: seat(2, "dark"),
    rim: leaf,
    blade: leaf,
    blades: 0.6,
    speck: mixColors(earth, ivory, 35),
    dust: mixColors(earth, ivory, 25),
    silhouette: mixColors(seat(2, "dark"), shadow, 60),
  },
  desert: {
    sky: light,
    strata: [
      brass,
      light,
      mixColors(brass, earth, 50),
      mixColors(earth, shadow, 20),
      mixColors(earth, shadow, 42),
    ],
    crust: light,
    rim: ivory,
    blade: mixColors(brass, earth, 50),
    blades: 0.08,
    speck: earth,
    dust: light,
    silhouette: mixColors(earth, shadow, 55),
  },
  evening: {
    sky: dusk,
    strata: [
      mixColors(soil, night, 35),
      mixColors(earth, night, 30),
      mixColors(soil, night, 50),
      mixColors(earth, shadow, 45),
      mixColors(soil, shadow, 58),
    ],
    crust: mixColors(jade, night, 35),
    rim: mixColors(jade, dusk, 40),
    blade: jade,
    blades: 0.3,
    speck: mixColors(dusk, earth, 50),
    dust: mixColors(earth, dusk, 30),
    silhouette: mixColors(night, shadow, 55),
  },
};

export interface SurfaceLook {
  crust: number;
  /** In metres. */
  thick: number;
  rim: number;
  dust: number;
}

const SURFACES: Readonly<Record<SurfaceKind, SurfaceLook>> = {
  mud: {
    crust: mixColors(soil, shadow, 45),
    thick: 0.34,
    rim: mixColors(soil, shadow, 20),
    dust: mixColors(soil, shadow, 30),
  },
  sand: { crust: light, thick: 0.3, rim: ivory, dust: light },
  ice: { crust: color("textLo"), thick: 0.22, rim: ivory, dust: color("textLo") },
  water: { crust: mixColors(avatar(1), night, 45), thick: 0.18, rim: avatar(1), dust: avatar(1) },
  boost: { crust: color("actionEdge"), thick: 0.16, rim: color("action"), dust: color("action") },
};

/**
 * Plain ground borrows the colours of the environment and has a fixed thickness. A special surface
 * looks the same in every environment.
 */
export function surfaceLook({ crust, rim, dust }: Palette, kind: SurfaceKind | null): SurfaceLook {
  return kind ? SURFACES[kind] : { crust, thick: 0.2, rim, dust };
}

export function dustOf(palette: Palette, kind: SurfaceKind | null): number {
  return kind ? SURFACES[kind].dust : palette.dust;
}

/** Pseudo-random number from 0 (inclusive) to 1 (exclusive), always the same for the same place. */
export function hashNoise(at: number): number {
  // `Math.floor` rounds down for negative values too, which keeps the result in range: -0.3
  // becomes -0.3 + 1 = 0.7.
  const noise = Math.sin(127.1 * at + 311.7) * 43758.5453;
  return noise - Math.floor(noise);
}
