import type { GameHost } from "@/runtime/contract";

/** Lets a test read English texts, found by the last part of their keys, with open placeholders. */
export function readEnglish(host: GameHost, texts: Readonly<Record<string, unknown>>): void {
  const t: GameHost["t"] = (key, values) => {
    const name = key.split(".").at(-1)!;
    return `${(values?.you && texts[`${name}You`]) || texts[name]}`;
  };
  Object.assign(host, { locale: "en", t });
}
