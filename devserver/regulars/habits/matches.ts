import type { ChatMessage } from "../../../src/social/chat/chatMessages";
import { anyOf } from "../phrases";
import type { Regular } from "../regulars";

const ANSWER_MS = 2000;
const ANSWERS: Record<string, readonly string[]> = {
  hi: ["hi"],
  gg: ["gg", "thanks"],
  nice: ["thanks"],
  hurry: ["oops"],
  one_more: ["one_more"],
  thanks: ["gg"],
};

/** Manners at a table. The moves themselves are made by the referee, as for every bot. */
export default function matches(self: Regular): void {
  self.hear<{ matchId: string }>("match.found", ({ matchId }) => {
    const channel = `presence-match.${matchId}`;
    const say = (body: string) =>
      self.after(ANSWER_MS, () =>
        self.call(`POST /matches/${matchId}/chat`, { kind: "quick", body }),
      );

    const endTalk = self.hear<ChatMessage>(
      "chat.message",
      ({ user, body }) => {
        if (self.isPerson(user.publicId)) say(anyOf(ANSWERS[body] ?? ["watch_this", "your_move"]));
      },
      channel,
    );
    const endMatch = self.hear(
      "match.ended",
      () => {
        say("gg");
        endTalk();
        endMatch();
      },
      channel,
    );
  });

  self.hear<{ matchId: string }>("rematch.offered", ({ matchId }) => {
    self.after(ANSWER_MS, () => self.call(`POST /matches/${matchId}/rematch`));
  });
}
