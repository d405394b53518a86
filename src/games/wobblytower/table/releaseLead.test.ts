import { expect, it } from "vitest";
import { createReleaseLead } from "./releaseLead";

it("learns how long drops are on their way, and keeps it when the referee's clock is known better", () => {
  const kept: number[] = [];
  const lead = createReleaseLead({ read: () => 700, remember: (ms) => void kept.push(ms) });
  lead.clockMoved(120);
  expect(lead.ms()).toBe(180);
  for (const sample of [300, 300, 650, -5]) lead.learn(sample);
  expect(kept).toEqual([270, 285]);
  lead.clockMoved(35);
  expect(lead.ms()).toBe(250);
});

it("shows the floor as far ahead as it may where every drop takes longer", () => {
  const lead = createReleaseLead(undefined);
  const learned = [640, 300, 640, 650, 640].map((sample) => {
    lead.learn(sample);
    return lead.ms();
  });
  expect(learned).toEqual([180, 270, 270, 600, 600]);
});
