import type { Tone } from "../../kit/palette";
import { type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

export interface PieceFile {
  /** The file that the game asks for: "wP.webp". */
  readonly file: string;
  /** In pixels; the drawing has a view of the same shape. */
  readonly size: readonly [width: number, height: number];
  readonly view: readonly [width: number, height: number];
  readonly drawing: Svg;
  /** Fills its whole size, like a wall or a sky: pieces are clear around themselves. */
  readonly full?: boolean;
  readonly fades?: boolean;
  readonly quality?: number;
}

/** The pictures that a game keeps under `/game-assets/<id>/`. */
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

/** The colours by which tables tell their seats apart. */
export const seats = {
  red: { light: "#f6a0a6", base: "#e0454f", deep: "#7e2830" },
  blue: { light: "#a7b4f4", base: "#4a63e0", deep: "#273a8f" },
  green: { light: "#7fe3b6", base: "#1fab74", deep: "#125e3f" },
  yellow: { light: "#f6d585", base: "#e6a828", deep: "#83601a" },
} satisfies Record<string, Tone>;
