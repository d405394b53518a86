/*
 * Flattens the shared English texts into dotted keys, such as `ui.close`, and expects the panes'
 * lookup to find none of them.
 */
import { expect, it } from "vitest";
import shared from "@/runtime/table/sharedTexts.en";
import { paneText } from "./paneText";

it("defines no text that all tables share, because it would replace that one", () => {
  const keysOf = (texts: object, path = ""): string[] =>
    Object.entries(texts).flatMap(([key, value]) =>
      typeof value === "string" ? [path + key] : keysOf(value, `${path}${key}.`),
    );
  expect(keysOf(shared).filter((key) => paneText("en", key) !== undefined)).toEqual([]);
});
