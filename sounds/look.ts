/**
 * Shows sounds as pictures: `npx tsx sounds/look.ts .cache/sheets card` prints measurements of
 * every sound whose name contains "card", and draws their waveforms and spectrograms.
 */
import { mkdir } from "node:fs/promises";
import { join } from "node:path";
import sharp from "sharp";
import { palette } from "./palette/palette";
import { centroid, decibels, loudness, onPhone, peakOf, spectrum } from "./synth/measure";
import { render } from "./synth/render";

const [folder = ".cache/sheets", wanted = ""] = process.argv.slice(2);
const CELL = { width: 200, wave: 44, height: 150 };
const GAP = 10;
const LABEL = 16;
const COLUMNS = 7;
/** Duration that the width of a cell stands for, unless the sound is longer. */
const SECONDS = 0.8;
const LOWEST_HZ = 100;

const names = Object.keys(palette).filter((name) => new RegExp(wanted, "i").test(name));
console.log("sound            peak  loud phone   kB    ms    Hz");
const layers = names.flatMap((name, index) => {
  const sound = palette[name as keyof typeof palette];
  const samples = render(sound);
  const row = [
    decibels(peakOf(samples)).toFixed(1),
    loudness(samples, sound.rate).toFixed(1),
    loudness(onPhone(samples, sound.rate), sound.rate).toFixed(1),
    (samples.length / 1024).toFixed(0),
    ((samples.length / sound.rate) * 1000).toFixed(0),
    centroid(samples, sound.rate).toFixed(0),
  ];
  console.log(name.padEnd(15) + row.map((value) => value.padStart(6)).join(""));
  const left = GAP + (index % COLUMNS) * (CELL.width + GAP);
  const top = GAP + Math.floor(index / COLUMNS) * (CELL.height + LABEL + GAP);
  const label = `<svg xmlns="http://www.w3.org/2000/svg" width="${CELL.width}" height="${LABEL}"><text y="12" font-family="sans-serif" font-size="11" fill="#c8d2f0">${name} ${row[4]} ms ${row[5]} Hz</text></svg>`;
  return [
    {
      input: picture(samples, sound.rate),
      raw: { width: CELL.width, height: CELL.height, channels: 3 as const },
      left,
      top,
    },
    { input: Buffer.from(label), left, top: top + CELL.height },
  ];
});
await mkdir(folder, { recursive: true });
const path = join(folder, "sounds.png");
const rows = Math.ceil(names.length / COLUMNS);
await sharp({
  create: {
    width: COLUMNS * (CELL.width + GAP) + GAP,
    height: rows * (CELL.height + LABEL + GAP) + GAP,
    channels: 3,
    background: "#0b0e1c",
  },
})
  .composite(layers)
  .png()
  .toFile(path);
console.log(path);

/** The waveform above its spectrogram, with low frequencies at the bottom. */
function picture(samples: Float64Array, rate: number): Buffer {
  const { width, wave, height } = CELL;
  const pixels = Buffer.alloc(width * height * 3, 24);
  const paint = (x: number, y: number, [r, g, b]: number[]) => {
    pixels.set([r!, g!, b!], (y * width + x) * 3);
  };
  const shown = Math.max(samples.length, SECONDS * rate);
  const slices = spectrum(samples);
  const loudest = Math.max(...slices.map(peakOf));
  for (let x = 0; x < width; x++) {
    const part = samples.subarray((x * shown) / width, ((x + 1) * shown) / width);
    if (part.length === 0) continue;
    const reach = Math.round((peakOf(part) * wave) / 2);
    for (let y = wave / 2 - reach; y <= wave / 2 + reach; y++) {
      paint(x, Math.min(y, wave), [230, 180, 90]);
    }
    const slice = slices[Math.round((((x + 0.5) / width) * shown) / 256) + 2];
    if (!slice) continue;
    for (let y = wave + 2; y < height; y++) {
      const share = (height - 1 - y) / (height - wave - 3);
      const hertz = LOWEST_HZ * (rate / 2 / LOWEST_HZ) ** share;
      const level = slice[Math.min(slice.length - 1, Math.round((hertz * 1024) / rate))]!;
      const light = Math.max(0, 1 + decibels(level / loudest) / 60);
      paint(x, y, [255 * light ** 1.2, 190 * light ** 2, 30 + 120 * light * (1 - light)]);
    }
  }
  return pixels;
}
