import { expect, test } from "vitest";
import { dateTimeFormat, numberFormat, tehranDay, tehranHour } from "./format";

test("uses Persian digits for Persian, and Latin ones for all other languages", () => {
  expect(numberFormat("fa").format(1234)).toBe("۱٬۲۳۴");
  expect(numberFormat("en").format(1234)).toBe("1,234");
});

test("days change at midnight in Tehran", () => {
  expect(tehranDay(0)).toBe(0);
  expect(tehranDay(new Date("1969-12-31T21:00Z"))).toBe(0);
  expect(tehranDay(new Date("1969-12-31T20:29Z"))).toBe(-1);
  expect(tehranHour(new Date("2026-01-01T20:30Z"))).toBe(0);
});

test("dates use Tehran's time zone unless another one is given", () => {
  const evening = new Date("2026-01-01T21:00Z");
  const day = { day: "numeric" } as const;
  expect(dateTimeFormat("en", day).format(evening)).toBe("2");
  expect(dateTimeFormat("en", { ...day, timeZone: "UTC" }).format(evening)).toBe("1");
});
