/*
 * Compares the hash with fixed digests and with Web Crypto, and checks that drawn salts have the
 * form that isHex accepts.
 */
import { describe, expect, it } from "vitest";
import { newRandomState, openRandomStream } from "@/runtime/random";
import { drawSalt, isHex } from "./seal";
import { sha256Hex } from "./sha256";

describe("the digest", () => {
  // The first four are official SHA-256 test vectors.
  it.each([
    ["", "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855"],
    ["abc", "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"],
    [
      "abcdbcdecdefdefgefghfghighijhijkijkljklmklmnlmnomnopnopq",
      "248d6a61d20638b8e5c026930c3e6039a33ce45964ff2167f6ecedd419db06c1",
    ],
    ["a".repeat(1_000_000), "cdc76e5c9914fb9281a1c7e284d73e67f1809a48a497200e046d39ccc7112cd0"],
  ])("of %.10s matches the published value", (text, digest) => {
    expect(sha256Hex(text)).toBe(digest);
  });

  it("equals the browser's digest at every length around a block, also for non-ASCII text", async () => {
    // Lengths 0 to 129 cover every padding case: 55 bytes and the 9 bytes of padding fill one
    // block exactly, while 56 bytes need a second one.
    const texts = Array.from({ length: 130 }, (_, length) => "x".repeat(length));
    for (const text of [...texts, "مین‌روب 💣"]) {
      const bytes = await crypto.subtle.digest("SHA-256", new TextEncoder().encode(text));
      expect(sha256Hex(text)).toBe(Buffer.from(bytes).toString("hex"));
    }
  });
});

it("creates a salt with two digits per byte, which restored games accept", () => {
  const { random } = openRandomStream(newRandomState());
  const salt = drawSalt(random, 32);
  expect(isHex(salt)).toBe(true);
  // Sixteen bytes give 32 digits, so the default length of 64 has to be overridden.
  expect(isHex(drawSalt(random, 16), 32)).toBe(true);
  expect(drawSalt(random, 32)).not.toBe(salt);
  // One digit too few, one too many, a character that isn't a hexadecimal digit, and a value that
  // isn't text.
  for (const other of [salt.slice(1), `${salt}0`, salt.replace(/./, "G"), null]) {
    expect(isHex(other)).toBe(false);
  }
});
