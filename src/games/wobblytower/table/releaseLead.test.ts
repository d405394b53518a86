import { expect, it } from "vitest";
import { createReleaseLead } from "./releaseLead";

it("learns how long drops are on their way, and keeps it when the referee's clock is known better", () => {
  const kept: number[] = [];
  const lead = createReleaseLead({ read: () => 1300, remember: (ms) => void kept.push(ms) });
  lead.clockMoved(120);
  expect(lead.ms()).toBe(180);
  for (const sample of [300, 300, 650, -5]) lead.learn(sample);
  expect(kept).toEqual([270, 285]);
  lead.clockMoved(35);
  expect(lead.ms()).toBe(250);
});

it("takes two drops that travelled far longer for a slow line, one for an accident", () => {
  const lead = createReleaseLead(undefined);
  const learned = [640, 300, 640, 650, 640, 5000, 5000].map((sample) => {
    lead.learn(sample);
    return lead.ms();
  });
  expect(learned).toEqual([180, 270, 270, 640, 640, 640, 1200]);
});

it("expects the first drop to travel as long as answers do, unless the line is known", () => {
  const lead = createReleaseLead(undefined);
  lead.expect(700);
  expect(lead.ms()).toBe(700);
  lead.learn(720);
  lead.expect(100);
  expect(lead.ms()).toBe(715);
});
