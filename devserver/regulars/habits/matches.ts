/*
 * Sets up a pair of listeners for each match that is found: one answers the chat, the other says
 * goodbye at the end and removes both. Offers of a rematch are accepted separately, after a short
 * delay.
 */
import type { ChatMessage } from "../../../src/social/chat/chatMessages";
import { answerTo, anyOf } from "../phrases";
import type { Regular } from "../regulars";

const ANSWER_MS = 2000;

/** Keyed by the quick chat that was received. */
const ANSWERS: Record<string, readonly string[]> = {
  hi: ["hi"],
  gg: ["gg", "thanks"],
  nice: ["thanks"],
  hurry: ["oops"],
  one_more: ["one_more"],
  thanks: ["gg"],
};

/**
 * Chats during matches and accepts rematches. The moves are made by the referee, as for any bot.
 */
export default function matches(self: Regular): void {
  self.listen<{ matchId: string }>("match.found", ({ matchId }) => {
    const channel = `presence-match.${matchId}`;
    const say = (kind: "text" | "quick", body: string) =>
      self.after(ANSWER_MS, () => self.call(`POST /matches/${matchId}/chat`, { kind, body }));

    const endTalk = self.listen<ChatMessage>(
      "chat.message",
      ({ user, kind, body }) => {
        // Without this check, two accounts played by the server could answer each other without
        // end.
        if (!self.isPerson(user.publicId)) return;
        if (kind === "text") say("text", answerTo(body, "table"));
        else say("quick", anyOf(ANSWERS[body] ?? ["watch_this", "your_move"]));
      },
      channel,
    );
    const endMatch = self.listen(
      "match.ended",
      () => {
        // The goodbye is only scheduled here. It is still sent after the listeners are gone,
        // because `say` doesn't depend on them.
        say("quick", "gg");
        endTalk();
        endMatch();
      },
      channel,
    );
  });

  self.listen<{ matchId: string }>("rematch.offered", ({ matchId }) => {
    self.after(ANSWER_MS, () => self.call(`POST /matches/${matchId}/rematch`));
  });
}
