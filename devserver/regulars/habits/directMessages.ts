/*
 * Answers direct messages in two delayed steps, reading and then writing. `answers` keeps, for
 * each sender, the function that cancels the step still pending.
 */
import { stickerPacks } from "../../../art/drawings/stickers/packs";
import type { ChatMessage } from "../../../src/social/chat/chatMessages";
import { answerTo, anyOf } from "../phrases";
import type { Regular } from "../regulars";

const READ_MS = 1500;
const WRITE_MS = 2500;

/** Reads messages from friends, then answers. Several in a row get one answer. */
export default function directMessages(self: Regular): void {
  const answers = new Map<string, () => void>();

  self.listen<ChatMessage>("chat.message", ({ user: { publicId }, ...said }) => {
    if (publicId === null || publicId === self.account.publicId) return;
    // Starts the wait again: three quick messages get one answer, to the last of them, 4 seconds
    // (1500 + 2500) after it came.
    answers.get(publicId)?.();
    const stop = self.after(READ_MS, () => {
      self.call(`GET /dm/${publicId}`);
      answers.set(
        publicId,
        self.after(WRITE_MS, () => self.call(`POST /dm/${publicId}`, answer(said))),
      );
    });
    answers.set(publicId, stop);
  });
}

function answer({ kind, body }: Pick<ChatMessage, "kind" | "body">) {
  // A sticker is answered with a random sticker.
  if (kind !== "sticker") return { kind: "text", body: answerTo(body, "friend") };
  return { kind, body: anyOf(anyOf(stickerPacks).stickers).key };
}
