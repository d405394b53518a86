import type { Svg } from "../kit/svg";

/** One picture of the product, as a drawing file lists it. */
export interface Picture {
  /** Its name within the family, by which code asks for it: `chess/icon`. */
  readonly name: string;
  /** Where the product serves it; the ending decides the format, `[hash]` for its file's content. */
  readonly address: string;
  /** The size in pixels; an SVG has the size of its own view. */
  readonly width: number;
  readonly height: number;
  /** The drawing, of the same shape as the size: it fills the picture. */
  readonly svg: Svg;
  /** WebP quality, 82 unless said otherwise. */
  readonly quality?: number;
  /** Clear where nothing is drawn: for pictures that lie on something. */
  readonly cutOut?: boolean;
  /** Goes over into what lies behind it little by little, which takes finer steps than an edge. */
  readonly fades?: boolean;
  /** Other pictures that a vector shows in itself. */
  readonly inlays?: readonly Picture[];
}

/** What the easel tells about a picture without rendering it. */
export interface ListedPicture {
  readonly family: string;
  readonly name: string;
  readonly address: string;
}
