import { expect, it } from "vitest";
import { randomUuid, UUID_V4_PATTERN } from "./uuid";

it("creates lower-case version 4 UUIDs", () => {
  const key = randomUuid();
  expect(key).toMatch(UUID_V4_PATTERN);
  expect("3F2504E0-4F89-41D3-9A0C-0305E82C3301").not.toMatch(UUID_V4_PATTERN);
});
