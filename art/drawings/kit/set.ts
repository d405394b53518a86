/** The small pictures of screens: loose things on a clear ground, shown at 20 to 180 pixels. */
import { lifted } from "../../kit/light";
import { place, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

const VIEW = 200;

interface Group {
  /** The first part of every name: `toast`. */
  readonly group: string;
  /** The file's name where it is not the drawing's own. */
  readonly file?: (name: string) => string;
  /** The width and height in pixels. */
  readonly size?: number;
}

/** A group of pictures by name; each drawing lies around 0,0, within 90 to every side. */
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

/** A picture that fills its frame: a place, a backdrop. It may be rendered smaller than it is drawn. */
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
