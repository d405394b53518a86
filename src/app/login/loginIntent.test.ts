// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { readLoginIntent, readSignInPlace, saveLoginIntent } from "./loginIntent";

/**
 * Written out instead of imported, so that a changed storage key fails these tests.
 */
const KEY = "tarnivo.login-intent.v1";
const QUARTER = 900_000;

it("keeps a destination for 15 minutes after it was first stored", () => {
  saveLoginIntent("/g/chess", 1000);
  // Saving the same destination halfway doesn't prolong its life, which still ends at 1000 +
  // 900,000 = 901,000.
  saveLoginIntent("/g/chess", 1000 + QUARTER / 2);
  expect(readLoginIntent(999 + QUARTER)).toBe("/g/chess");
  // The last moment is excluded: at 901,000 the intent has expired, and reading it also removes
  // it.
  expect(readLoginIntent(1000 + QUARTER)).toBeNull();
  expect(sessionStorage.getItem(KEY)).toBeNull();
});

// All rows are read at time 0, when `expires: 1` is still alive, so those rows fail only for the
// reason in their name.
it.each([
  ["nothing that can be read", "{"],
  ["another site", { v: 1, destination: "//tarnivo.example", expires: 1 }],
  ["a life longer than any that is given", { v: 1, destination: "/games", expires: QUARTER + 1 }],
  ["more text than an intent has", { v: 1, destination: "/games", expires: 1, x: "x".repeat(512) }],
])("drops %s", (_, record) => {
  sessionStorage.setItem(KEY, typeof record === "string" ? record : JSON.stringify(record));
  expect(readLoginIntent(0)).toBeNull();
  expect(sessionStorage.getItem(KEY)).toBeNull();
});

it("an unsafe destination clears the earlier one", () => {
  saveLoginIntent("/games");
  // The path holds an invitation code, which may not be stored. The earlier `/games` must go too,
  // or the sign-in would open an outdated target.
  saveLoginIntent("/join/ABCDEF");
  expect(readLoginIntent()).toBeNull();
});

it("a reload continues at the sign-in while a sent code is valid, then at the destination", () => {
  saveLoginIntent("/games", 0);
  expect(readSignInPlace(0)).toBe("/games");
  const target = { method: "phone", target: "+989121234567", phone: "9121234567", email: "" };
  const sent = { ...target, devCode: null, resendAt: 60, expiresAt: 300 };
  sessionStorage.setItem("tarnivo.sign-in-code.v1", JSON.stringify(sent));
  // The code is valid before 300 but not at 300, while the intent lives until 900,000 and takes
  // over.
  expect(readSignInPlace(299)).toBe("/login");
  expect(readSignInPlace(300)).toBe("/games");
});
