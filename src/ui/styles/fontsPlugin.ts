import { createHash } from "node:crypto";
import { existsSync } from "node:fs";
import { mkdir, readFile, writeFile } from "node:fs/promises";
import { join } from "node:path";
import type { Plugin } from "vite";

const WHOLE = "node_modules/vazirmatn/fonts/webfonts/Vazirmatn[wght].woff2";
const STYLES = "src/ui/styles/fonts.css";
/** Lightest and boldest weight in use. */
const WEIGHTS = { min: 400, max: 700 };

/**
 * Provides the font files named in `fonts.css`. A build cuts each file to the letters and weights
 * in use; the development server uses the complete font.
 */
export function fontFiles(): Plugin {
  return {
    name: "font-files",
    async config({ root = process.cwd() }, { command }) {
      const whole = join(root, WHOLE);
      const alias: Record<string, string> = {};
      for (const [name, ranges] of facesOf(await readFile(join(root, STYLES), "utf8"))) {
        const file = command === "build" ? await cutFont(root, name, ranges) : whole;
        alias[`@fonts/${name}.woff2`] = file;
      }
      return { resolve: { alias } };
    },
  };
}

/** Returns each file's name and `unicode-range`. */
function facesOf(styles: string): [name: string, ranges: string][] {
  const faces = styles.matchAll(/@fonts\/(\w+)\.woff2[^}]*unicode-range:([^;]+);/g);
  return [...faces].map(([, name, ranges]) => [name!, ranges!]);
}

async function cutFont(root: string, name: string, ranges: string): Promise<string> {
  const font = await readFile(join(root, WHOLE));
  const key = createHash("sha256").update(font).update(ranges).update(JSON.stringify(WEIGHTS));
  const folder = join(root, "node_modules/.cache/fonts", key.digest("hex").slice(0, 12));
  const file = join(folder, `Vazirmatn-${name}.woff2`);
  if (!existsSync(file)) {
    // Imported here, because only builds need it.
    const { default: subsetFont } = await import("subset-font");
    const options = { targetFormat: "woff2", variationAxes: { wght: WEIGHTS } } as const;
    await mkdir(folder, { recursive: true });
    await writeFile(file, await subsetFont(font, lettersIn(ranges), options));
  }
  return file;
}

/** All letters of a `unicode-range`. */
export function lettersIn(ranges: string): string {
  const codes = ranges.split(",").flatMap((range) => {
    const [first, last = first] = range.trim().slice(2).split("-");
    const start = Number.parseInt(first!, 16);
    return Array.from({ length: Number.parseInt(last!, 16) - start + 1 }, (_, at) => start + at);
  });
  return String.fromCodePoint(...codes);
}
