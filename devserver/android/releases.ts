import { execFile } from "node:child_process";
import { cp, mkdtemp, readdir, readFile, rm, writeFile } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { promisify } from "node:util";

const run = promisify(execFile);
const MAX_BYTES = 256 * 1024 * 1024;

/** Differences between releases that are made from the same build. */
export interface ReleaseSettings {
  version?: string;
  /** Checks the signatures of the updates that this release installs. */
  publicKey: string;
  /** The page loads, but its scripts don't run. */
  broken?: boolean;
}

/** Copies a build and edits the few lines in which the releases differ. */
export async function copyRelease(
  from: string,
  to: string,
  { version, publicKey, broken = false }: ReleaseSettings,
): Promise<void> {
  // Files on the phone are read without compression.
  await cp(from, to, { recursive: true, filter: (file) => !file.endsWith(".br") });
  const assets = await readdir(join(to, "assets"));
  const release = assets.find((name) => /^androidRelease-.*\.js$/.test(name));
  if (!release) throw new Error(`${from} holds no build of the application`);
  await edit(
    join(to, "assets", release),
    /updatePublicKey:(null|`.*?`|".*?")/,
    `updatePublicKey:"${publicKey}"`,
  );
  if (version) await renumber(to, await releaseOf(from), version);
  if (!broken) return;
  // The start page has its own file beside `index.html`.
  for (const page of (await readdir(to)).filter((name) => name.endsWith(".html")))
    await edit(join(to, page), /<script type="module"/, `<script type="text/plain"`);
}

/** The build writes its version into every script that uses it. */
async function renumber(folder: string, before: string, version: string): Promise<void> {
  const scripts = (await readdir(join(folder, "assets"))).filter((name) => name.endsWith(".js"));
  for (const name of ["version.json", ...scripts.map((script) => join("assets", script))]) {
    const text = await readFile(join(folder, name), "utf8");
    if (text.includes(before))
      await writeFile(join(folder, name), text.replaceAll(before, version));
  }
}

export async function releaseOf(folder: string): Promise<string> {
  return (await readJson(join(folder, "version.json"))).version;
}

/** The oldest version of the Android application that can run this build. */
export async function minNativeVersionOf(folder: string): Promise<number> {
  return (await readJson(join(folder, "android-bundle.json"))).minNativeVersion;
}

const readJson = async (file: string) => JSON.parse(await readFile(file, "utf8"));

async function edit(file: string, wanted: RegExp, instead: string): Promise<void> {
  const text = await readFile(file, "utf8");
  if (!wanted.test(text)) throw new Error(`${file} has no ${wanted}`);
  await writeFile(file, text.replace(wanted, instead));
}

/** Packs a release into the single file that phones download. */
export async function packRelease(from: string, settings: ReleaseSettings): Promise<Buffer> {
  const folder = await mkdtemp(join(tmpdir(), "tarnivo-bundle-"));
  try {
    await copyRelease(from, folder, settings);
    const options = { encoding: "buffer", maxBuffer: MAX_BYTES } as const;
    return (await run("tar", ["-cf", "-", "-C", folder, "."], options)).stdout;
  } finally {
    await rm(folder, { recursive: true });
  }
}

export async function unpackRelease(packed: Buffer, folder: string): Promise<void> {
  const file = `${folder}.tar`;
  await writeFile(file, packed);
  await run("tar", ["-xf", file, "-C", folder]);
  await rm(file);
}
