/*
 * Checks through static markup that `Icon` mirrors only directional drawings and keeps its size
 * without one.
 */
import { renderToStaticMarkup } from "react-dom/server";
import { expect, it } from "vitest";
import { Icon, type IconName } from "./Icon";

const markup = (name: string) => renderToStaticMarkup(<Icon name={name as IconName} size="sm" />);

it("mirrors only directional icons", () => {
  expect(markup("send")).toContain("ds-icon--flip");
  expect(markup("home")).not.toContain("ds-icon--flip");
});

// Every object inherits `toString`, so a careless lookup would find a function here.
it("reserves the space of an unknown icon", () => {
  expect(markup("toString")).toMatch(/width="16"[^>]*><\/svg>$/);
});
