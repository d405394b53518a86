import { randomUUID } from "node:crypto";
import { stickerPacks } from "../../art/drawings/stickers/packs";
import { QUICK_CHATS, TABLE_REACTIONS } from "../../src/match/talk/expressions";
import { type ChatMessage, MESSAGE_LENGTH } from "../../src/social/chat/chatMessages";
import { cardOf, nowSeconds } from "../accounts";
import { Answer, type Call, type Family, type Platform, refuse, signedIn } from "../family";
import { textOf } from "../fields";
import { createFriendships, everyone } from "../friendships";
import { createMatches, type Match } from "../matches/matches";
import { createReportDesk, fileReport } from "../reportDesk";

const STICKERS = stickerPacks.flatMap(({ stickers }) => stickers.map(({ key }) => key));
const REACTIONS: readonly string[] = TABLE_REACTIONS.map(({ emoji }) => emoji);

/** Why a line of each kind is refused, or null. */
const FAULTS: Record<string, (body: string) => string | null> = {
  text: (body) => (body.length > MESSAGE_LENGTH ? "chat.errors.too_long" : null),
  quick: (body) => (QUICK_CHATS.includes(body) ? null : "chat.bad_quick"),
  reaction: (body) => (REACTIONS.includes(body) ? null : "chat.bad_reaction"),
  sticker: (body) => (STICKERS.includes(body) ? null : "chat.bad_sticker"),
};

/** So many lines of one player in so many seconds are too many. */
const BURST = { lines: 6, seconds: 5 };

/** What is said at a table. */
export default function matchChat(platform: Platform): Family {
  const matches = platform.part(createMatches);
  const friendships = platform.part(createFriendships);
  const desk = platform.part(createReportDesk);
  const lines = new Map<Match, ChatMessage[]>();

  function seatedAt(call: Call) {
    const { account } = signedIn(call);
    const match = matches.byId.get(call.params.id ?? "");
    if (!match?.seats.some((seat) => seat.account === account)) {
      refuse(403, { message: "matches.errors.forbidden" });
    }
    return { account, match };
  }

  return {
    calls: {
      "GET /matches/:id/chat": (call) => {
        const { account, match } = seatedAt(call);
        return {
          messages: lines.get(match) ?? [],
          hidden: everyone(friendships, account, "blocked").map(({ publicId }) => publicId),
        };
      },
      "POST /matches/:id/chat/:line/report": (call) => {
        const said = lines.get(seatedAt(call).match) ?? [];
        const line = said.find(({ id }) => id === call.params.line);
        fileReport(desk, call, line?.user.publicId);
      },
      "POST /matches/:id/chat": (call) => {
        const { account, match } = seatedAt(call);
        const [kind, body] = [textOf(call.body.kind), textOf(call.body.body).trim()];
        const fault = body ? FAULTS[kind]?.(body) : "chat.errors.empty";
        if (fault !== null) refuse(422, { message: fault ?? "chat.errors.bad_body" });

        const said = lines.get(match) ?? [];
        const at = nowSeconds();
        const { publicId } = account;
        const recent = said.filter(
          (line) => line.user.publicId === publicId && line.at > at - BURST.seconds,
        );
        if (recent.length >= BURST.lines) refuse(429, {}, BURST.seconds);

        const seq = said.length + 1;
        const line = { id: randomUUID(), seq, kind, body, at, user: cardOf(account) };
        lines.set(match, [...said, line]);
        platform.publish(`presence-match.${match.id}`, "chat.message", line);
        return new Answer(201, line);
      },
    },
  };
}
