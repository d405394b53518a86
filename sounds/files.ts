import { createMp3Encoder } from "wasm-media-encoders";
import { gameSounds } from "./games";
import { palette, type SoundName } from "./palette/palette";
import { render } from "./synth/render";

export interface SoundFile {
  /** Where the product serves it. */
  readonly address: string;
  readonly sound: SoundName;
}

export const soundFiles: readonly SoundFile[] = Object.entries(gameSounds).flatMap(
  ([game, sounds]) =>
    Object.entries(sounds).map(([name, sound]) => ({
      address: `/game-assets/${game}/sfx-${name.includes(".") ? name : `${name}.wav`}`,
      sound,
    })),
);

const made = new Map<string, Promise<Uint8Array>>();

/** The bytes of a file, in the format that its address names; games that share a sound share them. */
export function soundBytes({ address, sound }: SoundFile): Promise<Uint8Array> {
  const format = address.endsWith(".mp3") ? "mp3" : "wav";
  const key = `${sound}.${format}`;
  const bytes = made.get(key) ?? encode(sound, format);
  made.set(key, bytes);
  return bytes;
}

async function encode(name: SoundName, format: "mp3" | "wav"): Promise<Uint8Array> {
  const { rate } = palette[name];
  const samples = render(palette[name]);
  return format === "mp3" ? mp3(samples, rate) : wav(samples, rate);
}

const HEAD = 44;

/** One channel of 16 bits. */
function wav(samples: Float64Array, rate: number): Uint8Array {
  const file = Buffer.alloc(HEAD + samples.length * 2);
  file.write("RIFF", 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write("WAVEfmt ", 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(rate * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write("data", 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((sample, i) => {
    file.writeInt16LE(Math.round(sample * 32_767), HEAD + i * 2);
  });
  return file;
}

async function mp3(samples: Float64Array, rate: number): Promise<Uint8Array> {
  const encoder = await createMp3Encoder();
  encoder.configure({ sampleRate: rate as 16_000, channels: 1, vbrQuality: 3 });
  // The encoder hands out its own memory, which the next call writes over.
  const body = Buffer.from(encoder.encode([Float32Array.from(samples)]));
  return Buffer.concat([body, encoder.finalize()]);
}
