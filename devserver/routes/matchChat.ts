/*
 * Gives the players of a match a shared chat that they can read, write to and report lines of.
 * Each call first passes through seatedAt, which checks the seat and finds or opens the room. A
 * new line is stored in the room and then published on the match's presence channel.
 */
import { addLine, lineAgain, openRoom, type Room, readLine } from "../chat/room";
import { createFriendships, hiddenFrom } from "../friendships";
import { createMatches, type Match } from "../matches/matches";
import { createReportDesk, fileReport } from "../reportDesk";
import { Answer, type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createStatusBoard, mustBeOn } from "../statusBoard";

export default function matchChat(platform: Platform): RouteGroup {
  const matches = platform.part(createMatches);
  const friendships = platform.part(createFriendships);
  const desk = platform.part(createReportDesk);
  const status = platform.part(createStatusBoard);
  // Keyed weakly by the match object, so a room doesn't keep its match in memory.
  const rooms = new WeakMap<Match, Room>();

  function seatedAt(call: Call) {
    const { account } = signedIn(call);
    const match = matches.byId.get(call.params.id ?? "");
    // An unknown match gets the same 403 as a match of other players.
    if (!match?.seats.some((seat) => seat.account === account)) {
      refuse(403, { message: "matches.errors.forbidden" });
    }
    const room = rooms.get(match) ?? openRoom();
    rooms.set(match, room);
    return { account, match, room };
  }

  return {
    calls: {
      "GET /matches/:id/chat": (call) => {
        const { account, room } = seatedAt(call);
        return { messages: room.lines, hidden: hiddenFrom(friendships, account) };
      },
      "POST /matches/:id/chat/:line/report": (call) => {
        const line = seatedAt(call).room.lines.find(({ id }) => id === call.params.line);
        fileReport(desk, call, line?.user.publicId);
      },
      "POST /matches/:id/chat": (call) => {
        const { account, match, room } = seatedAt(call);
        // Applies to sending alone; reading and reporting work without this check.
        mustBeOn(status, "chat.match");
        const said = readLine(call.body, ["text", "quick", "reaction", "sticker"]);
        // Must come before addLine, or a resent message would be stored and published twice.
        const again = lineAgain(room, account, said);
        if (again) return new Answer(201, again);
        const line = addLine(room, account, said);
        platform.publish(`presence-match.${match.id}`, "chat.message", line);
        return new Answer(201, line);
      },
    },
  };
}
