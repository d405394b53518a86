import type { ChatMessage } from "../../../src/social/chat/chatMessages";
import { createLobby, visitorsOf } from "../../chat/lobby";
import { nowSeconds } from "../../clock";
import type { Platform } from "../../routeGroup";
import { answerTo, anyOf, languageOf, SMALL_TALK } from "../phrases";
import type { Regular } from "../regulars";

const GLANCE_MS = 4000;
/** Minimum time before answering, for reading. */
const ANSWER_S = 2;
/** The pause before a new topic grows with each message that no person reacts to. */
const QUIET_S = 12;
const MAX_QUIET_S = 300;
/** Number of messages that exist before the first visitor comes. */
const FIRST_LINES = 4;
/** Topics among this many last messages are not repeated. */
const MEMORY_LINES = 8;

/**
 * Keeps a conversation going while somebody visits the lobby. Whichever account checks first
 * answers.
 */
export default function lobbyTalk(self: Regular, platform: Platform): void {
  const lobby = platform.part(createLobby);
  const isPerson = ({ user }: ChatMessage) => self.isPerson(user.publicId);

  self.every(GLANCE_MS, () => {
    const body = isAttended() && (reply() ?? opening());
    if (body) self.call("POST /chat/global/messages", { body });
  });

  function isAttended(): boolean {
    return visitorsOf(lobby).size > 0 || lobby.room.lines.length < FIRST_LINES;
  }

  function reply(): string | undefined {
    const newest = lobby.room.lines.at(-1);
    if (!newest || newest.user.publicId === self.account.publicId) return;
    if (nowSeconds() - newest.at < ANSWER_S) return;
    const talk = Object.values(SMALL_TALK).flat();
    if (!isPerson(newest)) return talk.find(([opening]) => opening === newest.body)?.[1];
    // Doesn't interrupt people who talk to each other.
    const people = lobby.room.lines.slice(-MEMORY_LINES).filter(isPerson);
    const isAlone = people.every(({ user }) => user.publicId === newest.user.publicId);
    return isAlone && newest.kind === "text" ? answerTo(newest.body, "lobby") : undefined;
  }

  function opening(): string | undefined {
    const { lines } = lobby.room;
    const unanswered = lines.length - 1 - lines.findLastIndex(isPerson);
    const quietS = nowSeconds() - (lines.at(-1)?.at ?? 0);
    if (quietS < Math.min(QUIET_S * Math.max(1, unanswered), MAX_QUIET_S)) return;
    const visitors = [...visitorsOf(lobby)];
    const isEnglish =
      visitors.length > 0 && visitors.every((one) => one && languageOf(one) === "en");
    const recent = lines.slice(-MEMORY_LINES).map(({ body }) => body);
    const fresh = SMALL_TALK[isEnglish ? "en" : "fa"].filter(([each]) => !recent.includes(each));
    return anyOf(fresh)[0];
  }
}
