/*
 * Serves the chat room of an alliance to its members: reading pages, posting, deleting and
 * reporting lines. Each call passes through `member`, directly or by way of `line`, before it
 * touches the room. The lines and quotes belong to the alliance's `room`, which is shared state
 * obtained through `platform.part`, and lines go out in the form that `alliances` gives them.
 */
import { createAlliances } from "../alliances/alliances";
import { addLine, lineAgain, pageOf, readLine } from "../chat/room";
import { createFriendships, hiddenFrom } from "../friendships";
import { createReportDesk, fileReport } from "../reportDesk";
import { Answer, type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createStatusBoard, mustBeOn } from "../statusBoard";

const MODERATORS: readonly unknown[] = ["leader", "co_leader"];

export default function allianceChat(platform: Platform): RouteGroup {
  const alliances = platform.part(createAlliances);
  const friendships = platform.part(createFriendships);
  const desk = platform.part(createReportDesk);
  const status = platform.part(createStatusBoard);

  // Looks the membership up anew for each call, so a changed role or a removal counts from the
  // next request. An unknown alliance gets the same 403 as one the caller isn't in.
  function member(call: Call) {
    const { account } = signedIn(call);
    const alliance = alliances.byId.get(call.params.id ?? "");
    const role = alliance?.members.get(account.publicId)?.role;
    if (!alliance || !role) refuse(403, { message: "alliance.errors.not_member" });
    return { account, alliance, canModerate: MODERATORS.includes(role) };
  }

  function line(call: Call) {
    const own = member(call);
    const found = own.alliance.room.lines.find(({ id }) => id === call.params.line);
    if (!found) refuse(404, { message: "chat.errors.gone" });
    // System lines can be neither deleted nor reported, since both calls get their line here.
    if (found.kind === "system") refuse(422, { message: "chat.errors.system" });
    return { ...own, found };
  }

  return {
    calls: {
      "GET /alliances/:id/chat": (call) => {
        const { account, alliance, canModerate } = member(call);
        const { messages, more } = pageOf(alliance.room, call.query.get("before"));
        return {
          messages: messages.map((each) => alliances.lineOf(alliance, each)),
          more,
          hidden: hiddenFrom(friendships, account),
          canModerate,
        };
      },
      "POST /alliances/:id/chat": (call) => {
        const { account, alliance } = member(call);
        mustBeOn(status, "chat.alliance");
        const said = readLine(call.body, ["text", "sticker"]);
        const { room } = alliance;
        const again = lineAgain(room, account, said);
        // A repeated line gets the same 201 as the first time, but is neither added nor posted
        // again.
        if (again) return new Answer(201, alliances.lineOf(alliance, again));
        const { replyTo } = call.body;
        const quoted = room.lines.find(({ id }) => id === replyTo);
        // A missing line has no kind, so this refuses replies to unknown ids as well as to system
        // lines.
        if (replyTo && quoted?.kind !== "text" && quoted?.kind !== "sticker") {
          refuse(422, { message: "chat.errors.bad_reply" });
        }
        const added = addLine(room, account, said);
        // Must precede `postMessage`, so that the quote is already known when the line goes out.
        if (quoted) room.quotes.set(added.id, quoted);
        return new Answer(201, alliances.postMessage(alliance, added));
      },
      "DELETE /alliances/:id/chat/:line": (call) => {
        const { account, alliance, canModerate, found } = line(call);
        // Moderators may delete the lines of any member; ranks aren't compared.
        if (found.user.publicId !== account.publicId && !canModerate) {
          refuse(403, { message: "chat.errors.not_yours" });
        }
        alliances.deleteMessage(alliance, found);
      },
      "POST /alliances/:id/chat/:line/report": (call) =>
        fileReport(desk, call, line(call).found.user.publicId),
    },
  };
}
