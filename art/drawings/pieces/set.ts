import type { Tone } from "../../kit/palette";
import { type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

export interface PieceFile {
  /** The file name that the game requests, such as `wP.webp`. */
  readonly file: string;
  /** In pixels; `view` must have the same aspect ratio. */
  readonly size: readonly [width: number, height: number];
  readonly view: readonly [width: number, height: number];
  readonly drawing: Svg;
  /** Without transparent parts, for walls or skies. */
  readonly full?: boolean;
  readonly fades?: boolean;
  readonly quality?: number;
}

/** Pictures that are served under `/game-assets/<id>/`. */
export const gamePieces = (game: string, files: readonly PieceFile[]): Picture[] =>
  files.map(({ file, size: [width, height], view, drawing, full, fades, quality }) => ({
    name: `${game}/${file.replace(/\.\w+$/, "")}`,
    address: `/game-assets/${game}/${file}`,
    width,
    height,
    svg: svgDocument(...view, drawing),
    cutOut: !full,
    fades,
    quality,
  }));

/** The colours of the seats. */
export const seats = {
  red: { light: "#f6a0a6", base: "#e0454f", deep: "#7e2830" },
  blue: { light: "#a7b4f4", base: "#4a63e0", deep: "#273a8f" },
  green: { light: "#7fe3b6", base: "#1fab74", deep: "#125e3f" },
  yellow: { light: "#f6d585", base: "#e6a828", deep: "#83601a" },
} satisfies Record<string, Tone>;
