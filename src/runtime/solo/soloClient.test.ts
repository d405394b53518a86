import { expect, it } from "vitest";
import type { GamePackage, TextTree } from "../contract";
import { soloClient } from "./soloClient";

it("replaces texts for the solo game only, in both languages", async () => {
  const texts = (name: string): TextTree => ({
    name,
    ui: { rules: { body: "race" }, turn: "yours", solo: { rules: "alone", words: { go: "dig" } } },
  });
  const [fa, en] = [texts("fa"), texts("en")];
  const translations = { fa, en: async () => en };
  const game = { gameId: "hex", createModule: () => ({}), translations } as unknown as GamePackage;
  const client = soloClient(game, { "ui.rules.body": "ui.solo.rules", "ui.turn": "ui.solo.words" });
  for (const [locale, own] of [["fa", fa] as const, ["en", en] as const]) {
    const read = client.translations[locale] as () => Promise<TextTree>;
    expect(await read()).toMatchObject({
      name: locale,
      ui: { rules: { body: "alone" }, turn: { go: "dig" } },
    });
    expect(own).toEqual(texts(locale));
  }
});
