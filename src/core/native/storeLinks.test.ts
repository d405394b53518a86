import { expect, it } from "vitest";
import { directApkUrl } from "./storeLinks";

it.each([0, 10_001, 2.5, Number.NaN, null])("there is no package of version %s", (version) => {
  expect(directApkUrl(version)).toBeNull();
  expect(directApkUrl(15)).toMatch(/\/storage\/downloads\/android\/tarnivo-direct-15\.0\.0\.apk$/);
});
