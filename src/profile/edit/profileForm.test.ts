/*
 * Checks the way from a profile through the form to the server's format, the offered years of
 * birth and the reading of refused fields.
 */
import { expect, test } from "vitest";
import type { OwnProfile } from "../own/ownProfile";
import { birthYears, fieldsToSave, formOf, refusedFields } from "./profileForm";

const profile: OwnProfile = {
  publicId: "sara42",
  username: "sara",
  name: "sara",
  rawName: null,
  avatar: "fox-coral",
  birthYear: 1990,
};

test("saves empty fields as null, and the year as a number", () => {
  // `trim` alone would keep the zero-width space, so this name becomes null only through
  // `readName`.
  expect(fieldsToSave({ ...formOf(profile), name: " \u200b ", bio: " hello " })).toEqual({
    name: null,
    avatar: "fox-coral",
    bio: "hello",
    province: null,
    favoriteGame: null,
    gender: null,
    birthYear: 1990,
  });
});

test("years of birth range from 5 to 80 years ago", () => {
  const years = birthYears(2026);
  // 2026 - 5 and 2026 - 80 are both included, hence 76 years and not 75.
  expect([years.length, years[0], years.at(-1)]).toEqual([76, 2021, 1946]);
});

test("reads the refused fields from an error response, if it has any", () => {
  expect(refusedFields({ errors: { province: ["x"] } })).toEqual(["province"]);
  expect(refusedFields("<html>")).toEqual([]);
});
