import { buildSettings } from "./buildSettings";

/** Returns the value of the field `p`, in which requests and responses carry their JSON. */
export function scrambleBody(text: string): string {
  const bytes = mix(new TextEncoder().encode(text));
  let characters = "";
  for (const byte of bytes) characters += String.fromCharCode(byte);
  return btoa(characters);
}

/** Returns the value within a scrambled response, and any other value unchanged. */
export function unscrambleAnswer(value: unknown): unknown {
  if (typeof value !== "object" || value === null) return value;
  const entries = Object.entries(value);
  const [name, packed] = entries[0] ?? [];
  if (entries.length !== 1 || name !== "p" || typeof packed !== "string") return value;
  try {
    const bytes = mix(Uint8Array.from(atob(packed), (character) => character.charCodeAt(0)));
    return JSON.parse(new TextDecoder("utf-8", { fatal: true }).decode(bytes));
  } catch {
    return value;
  }
}

const KEY = new TextEncoder().encode(buildSettings.scrambleKey);

/** Its own inverse. */
function mix(bytes: Uint8Array): Uint8Array {
  return bytes.map((byte, index) => byte ^ (KEY[index % KEY.length] ?? 0));
}
