/**
 * A separate process that loads the drawings and renders pictures for the build and the development
 * server. Rendered files are cached under the hash of their drawing.
 */
import { access, mkdir, rename, writeFile } from "node:fs/promises";
import { join, resolve } from "node:path";
import sharp from "sharp";
import { readCatalogue } from "./catalogue";
import type { RenderAnswer, RenderRequest } from "./messages";
import { renderPicture } from "./renderPicture";

const CACHE = resolve(".cache/art");

// One thread per picture. Parallel work comes from rendering several pictures at once in the
// thread pool, which the client sizes to the number of processors.
sharp.concurrency(1);
/**
 * Read once per process, so changed drawings appear only after a restart.
 */
const catalogue = readCatalogue();
const underWay = new Map<string, Promise<string>>();

process.on("message", async ({ id, address }: RenderRequest) => {
  const answer: RenderAnswer = { id };
  try {
    if (address) answer.file = await renderedFile(address);
    else {
      const { pictures, faults } = await catalogue;
      answer.pictures = pictures.map(({ family, name, address }) => ({ family, name, address }));
      answer.faults = faults;
    }
  } catch (error) {
    // Failures travel back as an answer, since the client waits for one under this id.
    answer.error = `${address}: ${error instanceof Error ? error.message : error}`;
  }
  process.send?.(answer);
});
process.on("disconnect", () => process.exit());

async function renderedFile(address: string): Promise<string> {
  const found = (await catalogue).pictures.find((picture) => picture.address === address);
  if (!found) throw new Error("no such picture");
  const file = join(CACHE, found.cacheName);
  // Nothing is awaited between looking up and storing the promise, so simultaneous requests for a
  // file share one rendering.
  const running = underWay.get(file) ?? render();
  underWay.set(file, running);
  return running;

  async function render(): Promise<string> {
    if (await exists(file)) return file;
    await mkdir(CACHE, { recursive: true });
    // Written under another name and then renamed, so that `exists` never finds a half-written
    // file. The process id keeps two processes from writing to the same one.
    const unfinished = `${file}.${process.pid}`;
    await writeFile(unfinished, await renderPicture(found!.picture));
    await rename(unfinished, file);
    return file;
  }
}

const exists = (file: string): Promise<boolean> =>
  access(file).then(
    () => true,
    () => false,
  );
