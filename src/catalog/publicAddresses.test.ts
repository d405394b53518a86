/*
 * Checks that channels without an account are left out, and which versions have a package address.
 */
import { expect, it } from "vitest";
import { directApkUrl, readChannels } from "./publicAddresses";

it("shows only the accounts that there are", () => {
  expect(readChannels({ instagram: undefined, telegram: "" })).toEqual([]);
  expect(readChannels({ instagram: undefined, telegram: "@tarnivo/x" })).toEqual([
    { name: "telegram", handle: "tarnivo/x", href: "https://t.me/tarnivo%2Fx" },
  ]);
});

// 0 and 10,001 lie just outside the accepted range, which runs from 1 to 10,000.
it.each([0, 10_001, 2.5, Number.NaN, null])("there is no package of version %s", (version) => {
  expect(directApkUrl(version)).toBeNull();
  expect(directApkUrl(15)).toMatch(/\/storage\/downloads\/android\/tarnivo-direct-15\.0\.0\.apk$/);
});
