import { renderToStaticMarkup } from "react-dom/server";
import { expect, it } from "vitest";
import { Icon, type IconName } from "./Icon";

const markup = (name: string) => renderToStaticMarkup(<Icon name={name as IconName} size="sm" />);

it("mirrors what follows the reading direction and nothing else", () => {
  expect(markup("send")).toContain("ds-icon--flip");
  expect(markup("home")).not.toContain("ds-icon--flip");
});

it("leaves the room of an unknown icon empty", () => {
  expect(markup("toString")).toMatch(/width="16"[^>]*><\/svg>$/);
});
