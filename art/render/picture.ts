import type { Svg } from "../kit/svg";

/** A picture as listed by a drawing file. */
export interface Picture {
  /** Name within its family, such as `chess/icon`. Code uses it to look up the address. */
  readonly name: string;
  /**
   * Path at which the site serves it. The extension sets the format, and `[hash]` is replaced by a
   * content hash.
   */
  readonly address: string;
  /** In pixels. SVG files keep the size of their own view. */
  readonly width: number;
  readonly height: number;
  /** The drawing; must have the same aspect ratio. */
  readonly svg: Svg;
  /** WebP quality, 82 by default. */
  readonly quality?: number;
  /** Keeps the background transparent. */
  readonly cutOut?: boolean;
  /** Has soft transparent transitions, which need a higher quality of the alpha channel. */
  readonly fades?: boolean;
  /** Pictures that are embedded in an SVG. */
  readonly inlays?: readonly Picture[];
}

/** A picture's data without its drawing, as sent by the rendering process. */
export interface ListedPicture {
  readonly family: string;
  readonly name: string;
  readonly address: string;
}
