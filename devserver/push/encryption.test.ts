/*
 * Checks push encryption against a published example and the signature header against wrong
 * endpoints and keys. The first test passes in the salt and the sender's keys, which are otherwise
 * random, so the result can be compared exactly. The second makes new keys on each run and
 * compares only whether a header is accepted.
 */
import { createECDH } from "node:crypto";
import { expect, it } from "vitest";
import { decryptPush, encryptPush } from "./encryption";
import { isSignedBy, newSender, signFor } from "./signature";

const bytes = (text: string) => Buffer.from(text, "base64url");

/**
 * The private key is enough, because `setPrivateKey` also derives the public key.
 */
function keysOf(secret: string) {
  const keys = createECDH("prime256v1");
  keys.setPrivateKey(bytes(secret));
  return keys;
}

it("reproduces the encryption example of RFC 8291 and decrypts it", () => {
  const reader = keysOf("q1dXpw3UpT5VOmu_cf_v6ih07Aems3njxI-JWgLcM94");
  const keys = {
    p256dh:
      "BCVxsr7N_eNgVRqvHtD0zTZsEc6-VV-JvLexhqUzORcxaOzi6-AYWXvTBHm4bjyPjs7Vd8pZGH6SRpkNtoIAiw4",
    auth: "BTBZMqHH6r4Tts7J_aSIgg",
  };
  const text = "When I grow up, I want to be a watermelon";
  const salt = bytes("DGv6ra1nlYgDCS1FRnbzlw");
  const sender = keysOf("yfWPiYE-n46HLnH0KqZOF1fJJU3MYrct3AELtAQ-oRw");
  const message = encryptPush(text, keys, salt, sender);
  expect(message.toString("base64url")).toBe(
    "DGv6ra1nlYgDCS1FRnbzlwAAEABBBP4z9KsN6nGRTbVYI_c7VJSPQTBtkgcy27ml" +
      "mlMoZIIgDll6e3vCYLocInmYWAmS6TlzAC8wEqKK6PBru3jl7A_yl95bQpu6cVPT" +
      "pK4Mqgkf1CXztLVBSt2Ks3oZwbuwXPXLWyouBWLVWGNWQexSgSxsj_Qulcy4a-fN",
  );
  expect(decryptPush(message, reader, bytes(keys.auth))).toBe(text);
});

it("signs for one push service only, with the key that browsers subscribe with", () => {
  const sender = newSender();
  const endpoint = "https://push.example/send/1";
  const header = signFor(endpoint, sender, "support@tarnivo.example");
  expect(isSignedBy(sender.publicKey, endpoint, header)).toBe(true);
  expect(isSignedBy(sender.publicKey, "https://other.example/", header)).toBe(false);
  expect(isSignedBy(newSender().publicKey, endpoint, header)).toBe(false);
  // This header names the right public key but is signed with another private key, so only the
  // verification of the signature itself can reject it.
  const forged = signFor(endpoint, { ...newSender(), publicKey: sender.publicKey }, "a@b.example");
  expect(isSignedBy(sender.publicKey, endpoint, forged)).toBe(false);
});
