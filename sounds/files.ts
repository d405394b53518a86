import { createHash } from "node:crypto";
import { createMp3Encoder } from "wasm-media-encoders";
import { gameSounds, results } from "./games";
import { palette, type SoundName } from "./palette/palette";
import { render } from "./synth/render";
import type { Sound } from "./synth/sound";

export interface SoundFile {
  /** Path at which the site serves it. */
  readonly address: string;
  readonly sound: SoundName;
}

export const soundFiles: readonly SoundFile[] = Object.entries(gameSounds).flatMap(
  ([game, sounds]) =>
    Object.entries(sounds).map(([name, sound]) => ({
      address: `/game-assets/${game}/${fileName(name)}`,
      sound,
    })),
);

function fileName(name: string): string {
  return `sfx-${name.includes(".") ? name : `${name}.wav`}`;
}

/**
 * The sounds that all games share, by file name. In a build, every table loads them from one
 * address, so that a phone downloads them once.
 */
export async function commonSounds(): Promise<Map<string, SoundFile>> {
  const common = new Map<string, SoundFile>();
  for (const [name, sound] of Object.entries(results)) {
    const file = fileName(name);
    const others = soundFiles.filter((own) => own.address.endsWith(`/${file}`));
    const odd = others.find((own) => own.sound !== sound);
    if (odd)
      throw new Error(`${odd.address} must sound as it does in all games, or have another name`);
    const bytes = await soundBytes(others[0]!);
    const digest = createHash("sha256").update(bytes).digest("hex").slice(0, 8);
    common.set(file, { address: `/assets/${name}-${digest}.wav`, sound });
  }
  return common;
}

const made = new Map<string, Promise<Uint8Array>>();

/**
 * The encoded file, in the format of its extension. Cached by sound, because games share sounds.
 */
export function soundBytes({ address, sound }: SoundFile): Promise<Uint8Array> {
  const format = address.endsWith(".mp3") ? "mp3" : "wav";
  const key = `${sound}.${format}`;
  const bytes = made.get(key) ?? encode(sound, format);
  made.set(key, bytes);
  return bytes;
}

async function encode(name: SoundName, format: "mp3" | "wav"): Promise<Uint8Array> {
  const { rate }: Sound = palette[name];
  const samples = render(palette[name]);
  return format === "mp3" ? mp3(samples, rate) : wav(samples, rate);
}

/** WAV format 7, µ-law: 8 bits on a logarithmic scale, half the size of 16-bit samples. */
const MU_LAW = 7;

/**
 * Writes a mono file. Some browsers insist on the `fact` chunk that the format requires for µ-law.
 */
function wav(samples: Float64Array, rate: number): Uint8Array {
  const size = samples.length;
  const format = Buffer.alloc(18);
  format.writeUInt16LE(MU_LAW, 0);
  format.writeUInt16LE(1, 2);
  format.writeUInt32LE(rate, 4);
  format.writeUInt32LE(rate, 8);
  format.writeUInt16LE(1, 12);
  format.writeUInt16LE(8, 14);
  const parts = [
    chunk("fmt ", format),
    chunk("fact", uint32(size)),
    chunk("data", muLawBytes(samples)),
  ];
  return chunk("RIFF", Buffer.concat([Buffer.from("WAVE"), ...parts]));
}

/** A RIFF chunk, padded to an even length. */
function chunk(name: string, content: Buffer): Buffer {
  const filler = Buffer.alloc(content.length % 2);
  return Buffer.concat([Buffer.from(name), uint32(content.length), content, filler]);
}

function uint32(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32LE(value);
  return bytes;
}

const muLawBytes = (samples: Float64Array): Buffer => Buffer.from(Array.from(samples, muLawByte));

/** Encodes a sample as µ-law: sign, exponent and mantissa, with all bits inverted. */
function muLawByte(sample: number): number {
  const BIAS = 132;
  const size = Math.min(32_635, Math.round(Math.abs(sample) * 32_767)) + BIAS;
  const octave = Math.floor(Math.log2(size)) - 7;
  const step = (size >> (octave + 3)) & 15;
  return ~((sample < 0 ? 128 : 0) | (octave << 4) | step) & 255;
}

async function mp3(samples: Float64Array, rate: number): Promise<Uint8Array> {
  const encoder = await createMp3Encoder();
  encoder.configure({ sampleRate: rate as 16_000, channels: 1, vbrQuality: 3 });
  // The encoder returns its own buffer, which the next call overwrites.
  const body = Buffer.from(encoder.encode([Float32Array.from(samples)]));
  return Buffer.concat([body, encoder.finalize()]);
}
