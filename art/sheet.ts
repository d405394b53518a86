/**
 * Renders a contact sheet of a family: `npx tsx art/sheet.ts games .cache/sheets icon 128` puts
 * every picture whose name contains "icon" on .cache/sheets/games.png, 128 pixels high.
 */
import { mkdir } from "node:fs/promises";
import { join } from "node:path";
import sharp from "sharp";
import { readCatalogue } from "./render/catalogue";
import { withInlays } from "./render/inlays";
import type { Picture } from "./render/picture";
import { raster, renderPicture } from "./render/renderPicture";

const [family = "games", folder = ".cache/sheets", wanted = "", tall = "200"] =
  process.argv.slice(2);
const SHEET_WIDTH = 1500;
const GAP = 14;
const LABEL = 16;

const { pictures, faults } = await readCatalogue(family);
// Faults don't stop the sheet, which shows the drawings that did load.
for (const fault of faults) console.error(fault);

const height = Number(tall);
let x = GAP;
let y = GAP;
let bytes = 0;
const cells = await Promise.all(
  pictures
    .filter(({ name, address }) => new RegExp(wanted).test(`${name} ${address}`))
    .map(async ({ name, picture }) => {
      const file = await renderPicture(picture);
      // Counts the file as delivered, not the PNG that is made from it for the sheet.
      bytes += file.length;
      const source = await readable(picture, file);
      const input = await sharp(source)
        .resize({ height })
        .png()
        .toBuffer({ resolveWithObject: true });
      return { name, size: file.length, input: input.data, width: input.info.width };
    }),
);
/**
 * Places the cells from left to right in catalogue order, moving `x` and `y` along. With a height
 * of 200, the rows start at 14, 244 and 474.
 */
const layers = cells.flatMap(({ name, size, input, width }) => {
  if (x + width > SHEET_WIDTH) {
    x = GAP;
    y += height + LABEL + GAP;
  }
  const label = `<svg xmlns="http://www.w3.org/2000/svg" width="${Math.max(width, 60)}" height="${LABEL}"><text y="12" font-family="sans-serif" font-size="10" fill="#c8d2f0">${name} ${Math.ceil(size / 1024)}k</text></svg>`;
  const layer = [
    { input, left: x, top: y },
    { input: Buffer.from(label), left: x, top: y + height + 2 },
  ];
  // Advances by at least the 60 pixels of a label, so that the labels of narrow pictures don't
  // overlap.
  x += Math.max(width, 60) + GAP;
  return layer;
});
await mkdir(folder, { recursive: true });
const path = join(folder, `${family}.png`);
// Rows break by the width of the picture alone, so a label may reach past `SHEET_WIDTH`. A picture
// 10 wide at 1490 has a label that ends at 1550, which the 80 extra pixels take in.
await sharp({
  create: {
    width: SHEET_WIDTH + 80,
    height: y + height + LABEL + GAP,
    channels: 3,
    background: "#141b38",
  },
})
  .composite(layers)
  .png()
  .toFile(path);
console.log(`${path}: ${cells.length} pictures, ${Math.round(bytes / 1024)} kB`);

/** The image library can't read ICO files, or embedded pictures unless they are PNG. */
async function readable(picture: Picture, file: Buffer): Promise<Buffer> {
  // Falls back to the drawing itself, while the label still gives the size of the ICO file.
  if (picture.address.endsWith(".ico")) return Buffer.from(picture.svg);
  if (!picture.inlays?.length) return file;
  const png = async (inlay: Picture, width: number, height: number) =>
    (await raster(inlay, width, height)).png().toBuffer();
  // `withInlays` labels whatever it embeds as WebP, so the type has to be changed to match the PNG
  // data.
  return Buffer.from((await withInlays(picture, png)).replaceAll("image/webp", "image/png"));
}
