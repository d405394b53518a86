/*
 * Draws the scenery of a profile banner: the banner's id selects a function from `SCENES`, and
 * `BannerScene` returns the SVG nodes which that function creates. The nodes come without an
 * `<svg>`, so they need a parent with a view box of 360 × 96, as in `ProfileBanner`. Shapes
 * without a class or fill of their own inherit the fill of the group around them.
 */
import "./banners.css";
import type { ReactNode } from "react";
import type { ProfileBannerId } from "@/domain/appearance";
import { countTo } from "../foundations/countTo";

/**
 * `ProfileBanner` gives the same class to its disc at (261, 36). The rings of `banner-orbit` are
 * centred on that point, so disc and rings have to be moved together.
 */
const LIGHT = "ds-profile-banner__light";

/**
 * The left edge of each column's top. The tops are 18 wide and start 25 apart, which leaves gaps
 * of 7.
 */
const COLUMNS = [48, 73, 98, 123, 148];
/**
 * Horizontal positions, also used as React keys, so they must be unique. The height follows from
 * the index: the fourth blossom (index 3) is at 14 + 57 % 48 = 23. The first seven are drawn at
 * full size and the rest at 0.45, so inserting a position moves and may shrink those after it.
 */
const BLOSSOMS = [18, 42, 68, 98, 126, 145, 162, 213, 240, 285, 329];
/**
 * Five petals, 72 degrees apart. A petal's ellipse lies 7 above the blossom's centre and has a
 * vertical radius of 7, so it touches the centre and can be turned about it.
 */
const PETALS = [0, 72, 144, 216, 288];

/** Drawn in a box of 360 × 96. */
const SCENES: Record<ProfileBannerId, () => ReactNode> = {
  "banner-persepolis": () => (
    <>
      <path d="M0 84h360v12H0ZM30 74h159v5h8v6H22v-6h8Z" />
      {COLUMNS.map((x) => (
        <path key={x} d={`M${x} 21h18l-3 6h-1.5l1.5 43h-12l1.5-43H${x + 3}Z`} />
      ))}
    </>
  ),
  "banner-caspian": () => (
    <>
      <path
        opacity="0.7"
        d="M0 72 34 46l20 13 36-33 33 31 22-15 37 25 38-21 40 20 32-13 68 19v24H0Z"
      />
      <g className={LIGHT}>
        <path d="M92 76V52l16 21ZM89 76V58L78 73ZM76 78h34l-4 5H80ZM206 80V67l9 11ZM204 80v-9l-6 8ZM196 82h21l-3 3h-15Z" />
        <path d="M232 74h58v1.5h-58ZM244 79h40v1.5h-40ZM250 84h22v1.5h-22ZM126 86h30v1.5h-30Z" />
      </g>
    </>
  ),
  "banner-reef": () => (
    <>
      <path d="M14 96c2-20 14-30 28-28 6-12 26-13 34 0 14-3 28 8 30 28Z" />
      <path d="M126 96c4-18-2-26-9-33-4-4 1-9 5-5 4 3 6 7 8 11 1-10-1-18-5-27-2-5 5-7 7-3 4 9 6 19 5 30 4-5 6-11 6-17 0-5 7-5 7 0-1 16-12 24-14 44Z" />
      <path opacity="0.6" d="M0 84c24-8 44-8 66 0s44 8 68 0 46-8 70 0 46 8 70 0 44-8 86 0v12H0Z" />
    </>
  ),
  "banner-dunes": () => (
    <>
      <path opacity="0.5" d="M0 66c52-22 92-24 142-4 54 20 128-26 218-14v48H0Z" />
      <path opacity="0.8" d="M0 82c70-24 118-20 176-6 66 16 114-16 184-12v32H0Z" />
      <path d="M0 78c38 8 82 18 138 10 74-11 140 8 222-8v16H0Z" />
    </>
  ),
  "banner-grove": () =>
    [0, 1].map((row) => (
      <g key={row} opacity={row === 0 ? 0.45 : 1}>
        {countTo(16).map((tree) => (
          <path
            key={tree}
            transform={`translate(${24 * tree + 12 * row} ${8 + ((37 * tree) % 36) + 22 * row})`}
            d="M0 0 7 19H4l8 18H8l9 21H2v14h-4V58h-15l9-21h-4l8-18h-3Z"
          />
        ))}
      </g>
    )),
  "banner-sakura": () => (
    <>
      <path d="M0 12c44 2 88 10 124 22 30 9 64 8 98 1l1 3c-24 8-50 11-74 8 12 6 20 13 26 22l-3 2c-9-12-24-22-46-30C92 28 46 20 0 20Z" />
      <g className={LIGHT}>
        {BLOSSOMS.map((x, index) => (
          <g
            key={x}
            transform={`translate(${x} ${14 + ((19 * index) % 48)}) scale(${index < 7 ? 1 : 0.45})`}
          >
            {PETALS.map((turn) => (
              <ellipse key={turn} cy="-7" rx="5" ry="7" transform={`rotate(${turn})`} />
            ))}
          </g>
        ))}
      </g>
    </>
  ),
  "banner-aurora": () => (
    <>
      <path
        className={LIGHT}
        opacity="0.5"
        d="M0 10c52 26 86-12 138 6 54 19 92 10 126-6 34-15 64-8 96 2v20c-38-12-62-6-94 10-40 20-88 18-134 0C86 26 50 62 0 40Z"
      />
      <path d="M0 82 28 62l16 10 30-28 26 24 20-12 30 22 34-18 26 16 34-26 30 24 24-12 30 10 32 8v16H0Z" />
    </>
  ),
  "banner-orbit": () => (
    <>
      <g transform="rotate(-18 261 36)">
        <ellipse cx="261" cy="36" rx="57" ry="8" className={LIGHT} />
        <ellipse cx="261" cy="36" rx="50" ry="4" className="ds-profile-banner__far" />
      </g>
      <circle cx="84" cy="56" r="21" />
      <path
        className={LIGHT}
        d="m36 18 2 5 5 2-5 2-2 5-2-5-5-2 5-2ZM150 20l1.5 4 4 1.5-4 1.5-1.5 4-1.5-4-4-1.5 4-1.5ZM196 58l1.5 4 4 1.5-4 1.5-1.5 4-1.5-4-4-1.5 4-1.5Z"
      />
    </>
  ),
};

export function BannerScene({ scene }: { scene: ProfileBannerId }) {
  // Called as a plain function, not rendered as a component, so a scene must not use hooks: they
  // would count as hooks of `BannerScene` and change with the id. There is no fallback for an
  // unknown id; `ProfileBanner` filters those out first.
  return SCENES[scene]();
}
