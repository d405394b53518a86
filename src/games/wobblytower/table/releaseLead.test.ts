import { expect, it } from "vitest";
import { createReleaseLead } from "./releaseLead";

it("measures how long drops take to arrive, unless the server's clock is known better", () => {
  const kept: number[] = [];
  const lead = createReleaseLead({ read: () => 1300, remember: (ms) => void kept.push(ms) });
  lead.clockMoved(120);
  expect(lead.ms()).toBe(180);
  for (const sample of [300, 300, 650, -5]) lead.learn(sample);
  expect(kept).toEqual([270, 285]);
  lead.clockMoved(35);
  expect(lead.ms()).toBe(250);
});

it("two much slower drops mean a slow connection, one doesn't", () => {
  const lead = createReleaseLead(undefined);
  const learned = [640, 300, 640, 650, 640, 5000, 5000].map((sample) => {
    lead.learn(sample);
    return lead.ms();
  });
  expect(learned).toEqual([180, 270, 270, 640, 640, 640, 1200]);
});

it("assumes the usual response time for the first drop, unless a value is stored", () => {
  const lead = createReleaseLead(undefined);
  lead.expect(700);
  expect(lead.ms()).toBe(700);
  lead.learn(720);
  lead.expect(100);
  expect(lead.ms()).toBe(715);
});
