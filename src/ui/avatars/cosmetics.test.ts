/*
 * Checks the pure helpers behind avatars and cosmetics: equipping items, and reading URLs and size
 * classes.
 */
import { expect, it } from "vitest";
import { avatarSlotSize, uploadedAvatarVariants } from "./avatarSrc";
import { applyEquipped, cosmeticKind } from "./cosmetics";

it("equips items permanently and keeps the other slots", () => {
  const worn = {
    frame: "frame-brass",
    expiresAt: 5,
    banner: "banner-reef",
    bannerExpiresAt: 7,
    nameColor: "name-ice",
    nameColorExpiresAt: 9,
  };
  // Both frames go into one slot, so the last wins; `sticker-x` is of no known kind and is
  // skipped.
  expect(applyEquipped(["frame-jade", "sticker-x", "frame-crown"], worn)).toEqual({
    ...worn,
    frame: "frame-crown",
    expiresAt: null,
  });
  expect(applyEquipped([])).toEqual({ frame: null, expiresAt: null });
  expect(["name-gold", "banner-orbit", "frame-orbit", "orbit"].map(cosmeticKind)).toEqual([
    "name_color",
    "banner",
    "frame",
    null,
  ]);
});

// A query, a subfolder or another extension each rule out small copies.
it.each([
  ["https://a.example/storage/avatars/7f.jpg", "https://a.example/storage/avatars/7f-96.webp"],
  ["/storage/avatars/7f.jpg?v=2", undefined],
  ["/storage/avatars/old/7f.jpg", undefined],
  ["/storage/avatars/7f.png", undefined],
])("detects whether %s has smaller copies", (url, small) => {
  expect(uploadedAvatarVariants(url)?.small).toBe(small);
});

// Without a number the width is 96. `min-size-4` doesn't count, because `size-` must start a
// class, so the result is 12 × 4 = 48.
it.each([
  ["size-16 ring-2", 64],
  ["size-full", 96],
  ["min-size-4 size-12", 48],
])("reads the width from %s", (classes, pixels) => {
  expect(avatarSlotSize(classes)).toBe(pixels);
});
