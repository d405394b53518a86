/**
 * Composes the small pictures of screens: objects on a transparent background, shown at 20 to 180
 * pixels.
 */
import { lifted } from "../../kit/light";
import { place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

const VIEW = 200;

interface Group {
  /** The first part of every name, such as `toast`. */
  readonly group: string;
  /** The file's name, if it differs from the drawing's. */
  readonly file?: (name: string) => string;
  /** Width and height in pixels. */
  readonly size?: number;
}

/** Pictures by name. Each drawing is centred on 0,0 and reaches up to 90 in each direction. */
export const smallPictures = (
  { group, file = (name) => name, size = 256 }: Group,
  drawings: Readonly<Record<string, Svg>>,
): Picture[] =>
  Object.entries(drawings).map(([name, drawing]) => ({
    name: `${group}/${name}`,
    address: `/assets/${file(name)}-[hash].webp`,
    width: size,
    height: size,
    quality: 80,
    cutOut: true,
    svg: svgDocument(VIEW, VIEW, place(VIEW / 2 - 1, VIEW / 2 - 2, {}, lifted(4, drawing))),
  }));

/**
 * A picture without transparent parts, such as a place or a backdrop. `share` scales the rendered
 * size.
 */
export const scene = (
  name: string,
  width: number,
  height: number,
  drawing: Svg,
  file = name,
  share = 1,
): Picture => ({
  name: `scene/${name}`,
  address: `/assets/${file}-[hash].webp`,
  width: width * share,
  height: height * share,
  svg: svgDocument(width, height, drawing),
});
