/*
 * Checks the release lead's arithmetic with fixed samples, without a scene.
 */
import { expect, it } from "vitest";
import { createReleaseLead } from "./releaseLead";

it("adds the extra delay of earlier drops to the duration of a request, and ignores outliers", () => {
  const kept: number[] = [];
  const lead = createReleaseLead({ read: () => 1300, remember: (ms) => void kept.push(ms) });
  lead.expect(180);
  expect(lead.ms()).toBe(180);
  // 220 - 180 = 40, weighted 0.75, gives 30; 240 - 180 = 60 moves it halfway, to 45. The
  // differences 470 and -380 exceed 350.
  for (const sample of [220, 240, 650, -200]) lead.learn(sample);
  expect(kept).toEqual([30, 45]);
  lead.expect(1500);
  expect(lead.ms()).toBe(1545);
});

it("starts with the stored delay", () => {
  const lead = createReleaseLead({ read: () => 60, remember() {} });
  lead.expect(20);
  expect(lead.ms()).toBe(80);
});
