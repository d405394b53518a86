import sharp, { type Sharp } from "sharp";
import { withInlays } from "./inlays";
import type { Picture } from "./picture";

const DEFAULT_QUALITY = 82;
/**
 * Soft shadows on a transparent background would otherwise take more bytes than the picture itself.
 * The loss isn't visible.
 */
const ALPHA_QUALITY = 60;
const FAVICON_SIZES = [16, 32, 48];
/**
 * Small pictures are rendered at least this wide and then scaled down, which keeps the light on
 * small curves smooth.
 */
const DRAWN_WIDTH_PX = 384;

/** Renders a picture in the format of its file extension. */
export async function renderPicture(picture: Picture): Promise<Buffer> {
  const format = picture.address.slice(picture.address.lastIndexOf(".") + 1);
  switch (format) {
    case "svg":
      return Buffer.from(
        await withInlays(picture, async (inlay, width, height) =>
          webp(await raster(inlay, width, height), inlay),
        ),
      );
    case "ico":
      return icoFile(
        await Promise.all(
          FAVICON_SIZES.map(async (size) => ({
            size,
            png: await (await raster(picture, size, size)).png({ palette: true }).toBuffer(),
          })),
        ),
      );
    case "png":
      return (await raster(picture)).png({ palette: true, quality: 95, effort: 8 }).toBuffer();
    case "jpg":
      return (await raster(picture))
        .jpeg({ quality: picture.quality ?? DEFAULT_QUALITY })
        .toBuffer();
    case "webp":
      return webp(await raster(picture), picture);
    default:
      throw new Error(`${picture.address}: no such picture format`);
  }
}

function webp(pixels: Sharp, { quality = DEFAULT_QUALITY, fades }: Picture): Promise<Buffer> {
  const alphaQuality = fades ? 100 : ALPHA_QUALITY;
  return pixels.webp({ quality, alphaQuality, effort: 5, smartSubsample: true }).toBuffer();
}

/** Renders a picture to pixels, by default in its own size. */
export async function raster(
  { svg, width: ownWidth, height: ownHeight, cutOut }: Picture,
  width = ownWidth,
  height = ownHeight,
): Promise<Sharp> {
  const viewWidth = Number(/viewBox="0 0 ([\d.]+)/.exec(svg)?.[1] ?? ownWidth);
  const oversampling = Math.max(1, DRAWN_WIDTH_PX / width);
  // Rendered to pixels before scaling down. In a single step, the library would render the SVG at
  // the small size.
  const drawn = await sharp(Buffer.from(svg), { density: (72 * width * oversampling) / viewWidth })
    .raw()
    .toBuffer({ resolveWithObject: true });
  const pixels = sharp(drawn.data, { raw: drawn.info }).resize(width, height, { fit: "fill" });
  return cutOut ? pixels : pixels.flatten({ background: "#0b0e1c" });
}

/** An ICO file is a short directory followed by PNG files. */
function icoFile(images: { size: number; png: Buffer }[]): Buffer {
  const ENTRY = 16;
  const head = Buffer.alloc(6 + ENTRY * images.length);
  head.writeUInt16LE(1, 2);
  head.writeUInt16LE(images.length, 4);
  let offset = head.length;
  images.forEach(({ size, png }, index) => {
    const at = 6 + ENTRY * index;
    head.writeUInt8(size, at);
    head.writeUInt8(size, at + 1);
    head.writeUInt16LE(1, at + 4);
    head.writeUInt16LE(32, at + 6);
    head.writeUInt32LE(png.length, at + 8);
    head.writeUInt32LE(offset, at + 12);
    offset += png.length;
  });
  return Buffer.concat([head, ...images.map(({ png }) => png)]);
}
