import { expect, it } from "vitest";
import { editPhone, groupPhone, normalizeMobile } from "./phoneNumber";

it.each([
  ["۰۹۱۲۳۴۵۶۷۸۹", "09123456789"],
  ["٠٩١٢٣٤٥٦٧٨٩", "09123456789"],
  ["+98 912 345 6789", "09123456789"],
  ["00989123456789", "09123456789"],
  ["9123456789", "09123456789"],
  ["0812345678", null],
  ["0912345678", null],
  ["091234567890", null],
])("%s is the number %s", (text, number) => expect(normalizeMobile(text)).toBe(number));

it("deleting a space also deletes the digit before it", () => {
  expect(groupPhone("0912345")).toBe("0912 345");
  expect(groupPhone(editPhone("0912345", "0912345"))).toBe("0912 34");
  expect(editPhone("09123", "0912 ")).toBe("0912");
  expect(editPhone("0912", "0912 3")).toBe("09123");
});
