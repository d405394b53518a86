/*
 * Checks which advice `causeOfFall` picks when crash details are set on a bike placed just inside
 * a feature of course 10.
 */
import { expect, it } from "vitest";
import { createBike } from "../../bike";
import { courseById } from "../../courses";
import { causeOfFall } from "./advice";

const course = courseById(10);
/**
 * Fails on a kind the course lacks. One metre past `x0` puts the feature behind the bike.
 */
const placeOf = (kind: string) => course.features.find((feature) => feature.kind === kind)!.x0 + 1;
const fallen = (kind: string, change: object) =>
  Object.assign(createBike(course, placeOf(kind)), change);

it.each([
  ["climb", { crash: "fall" }, "gap"],
  ["climb", { crash: "head", angle: 1 }, "climb"],
  ["kicker", { crash: "head", angle: 1, lastFlips: 0 }, "loop"],
  ["kicker", { crash: "impact", angle: 0 }, "landing"],
])("explains a fall at a %s with %o: %s", (kind, change, advice) => {
  expect(causeOfFall(course, fallen(kind, change))).toBe(advice);
});
