import { randomUUID } from "node:crypto";
import { cardOf, nowSeconds } from "../accounts";
import { Answer, type Call, type Family, type Platform, refuse, signedIn } from "../family";
import { textOf } from "../fields";
import { createMatches, type Match } from "../matches/matches";

const KINDS = ["text", "quick", "sticker", "reaction"];
const LONGEST = 500;

/** What is said at a table. */
export default function matchChat(platform: Platform): Family {
  const matches = platform.part(createMatches);
  const lines = new Map<Match, object[]>();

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
      "GET /matches/:id/chat": (call) => ({
        messages: lines.get(seatedAt(call).match) ?? [],
        hidden: [],
      }),
      "POST /matches/:id/chat": (call) => {
        const { account, match } = seatedAt(call);
        const [kind, body] = [textOf(call.body.kind), textOf(call.body.body).slice(0, LONGEST)];
        if (!KINDS.includes(kind) || !body) refuse(422, { message: "chat.errors.empty" });
        const said = lines.get(match) ?? [];
        const seq = said.length + 1;
        const line = { id: randomUUID(), seq, kind, body, at: nowSeconds(), user: cardOf(account) };
        lines.set(match, [...said, line]);
        platform.publish(`presence-match.${match.id}`, "chat.message", line);
        return new Answer(201, line);
      },
    },
  };
}
