import { stickerPacks } from "../../art/drawings/stickers/packs";
import type { ChatMessage } from "../../src/social/chat/chatMessages";
import type { Account } from "../accounts";
import { COOLDOWN_S, createLobby, startWait, visitorsOf, waitOf } from "../chat/lobby";
import { addLine, lineAgain, openRoom, pageOf, readLine, removeLine } from "../chat/room";
import { nowSeconds, serverClock } from "../clock";
import { createFriendships, hiddenFrom } from "../friendships";
import { createReportDesk, fileReport } from "../reportDesk";
import { Answer, type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createStatusBoard, mustBeOn } from "../statusBoard";

/** A player can't repeat the same message within this time. */
const REPEAT_S = 30;

const STICKER_LABELS = new Map(
  stickerPacks.flatMap(({ stickers }) => stickers.map(({ key, label }) => [key, label])),
);

export default function lobby(platform: Platform): RouteGroup {
  const state = platform.part(createLobby);
  const friendships = platform.part(createFriendships);
  const desk = platform.part(createReportDesk);
  const status = platform.part(createStatusBoard);

  const visitOf = ({ headers }: Call) => String(headers["x-tarnivo-lobby-visit"] ?? "");

  function attend(visit: string, account: Account | null): void {
    if (visit) state.visits.set(visit, { account, seenAt: serverClock.now() });
  }

  const publish = (event: string, data: object) =>
    platform.publish(`presence-${state.name}`, event, data);

  function withCooldown(account: Account, kind: "message" | "sticker") {
    return { seconds: COOLDOWN_S[kind], remaining: waitOf(state, account, kind) };
  }

  /** The message as guests may see it. */
  function shownToGuests(line: ChatMessage) {
    const isNamed = !state.withheld.names.has(line.id);
    return {
      ...line,
      ...(!isNamed && { user: { publicId: null, name: "" } }),
      stickerLabel: (line.kind === "sticker" && STICKER_LABELS.get(line.body)) || null,
    };
  }

  return {
    controls: {
      /** Deletes a message, as moderators do. */
      "POST /lobby/remove": ({ query }) => {
        const id = query.get("line");
        if (!removeLine(state.room, id)) refuse(404, {});
        publish("chat.removed", { id });
      },
      /** Moves everybody to a new empty room, as happens when one is full. */
      "POST /lobby/move": () => {
        const from = `presence-${state.name}`;
        state.name = `lobby.${Number(state.name.split(".")[1]) + 1}`;
        state.room = openRoom();
        platform.publish(from, "chat.moved", {});
      },
    },
    calls: {
      "GET /chat/global": (call) => {
        const { account } = signedIn(call);
        attend(visitOf(call), account);
        return {
          channel: state.name,
          messages: pageOf(state.room, call.query.get("before")).messages,
          hidden: hiddenFrom(friendships, account),
          cooldowns: {
            message: { ...withCooldown(account, "message"), exempt: false },
            sticker: withCooldown(account, "sticker"),
          },
        };
      },
      "POST /chat/global/heartbeat": (call) => {
        attend(visitOf(call), signedIn(call).account);
        return { channel: state.name };
      },
      "DELETE /chat/global/presence": (call) => {
        signedIn(call);
        state.visits.delete(visitOf(call));
      },
      "POST /chat/global/messages": (call) => {
        const { account } = signedIn(call);
        mustBeOn(status, "chat.global");
        const said = readLine(call.body, ["text", "quick", "sticker"]);
        const again = lineAgain(state.room, account, said);
        if (again) return new Answer(201, { ...again, channel: state.name });
        const own = state.room.lines.findLast(({ user }) => user.publicId === account.publicId);
        if (own?.body === said.body && own.at > nowSeconds() - REPEAT_S) {
          refuse(429, { message: "chat.errors.repeating" });
        }
        const expression = said.kind === "sticker" ? "sticker" : "message";
        const retryAfter = waitOf(state, account, expression);
        if (retryAfter > 0) refuse(429, { message: "chat.throttled", retryAfter }, retryAfter);

        const line = addLine(state.room, account, said);
        startWait(state, account, expression);
        if (call.body.guestVisible === false) state.withheld.lines.add(line.id);
        if (call.body.guestNamed === false) state.withheld.names.add(line.id);
        const sent = { ...line, channel: state.name };
        publish("chat.message", sent);
        return new Answer(201, sent);
      },
      "POST /chat/global/messages/:line/report": (call) => {
        const line = state.room.lines.find(({ id }) => id === call.params.line);
        fileReport(desk, call, line?.user.publicId);
      },
      "GET /chat/global/preview": ({ query }) => {
        attend("guests", null);
        // Message numbers of another room mean nothing here.
        const before = query.get("room") === state.name ? query.get("before") : null;
        const open = state.room.lines.filter(({ id }) => !state.withheld.lines.has(id));
        const { messages, more } = pageOf({ ...state.room, lines: open }, before);
        return { room: state.name, messages: messages.map(shownToGuests), hasMore: more };
      },
    },
    channels: {
      "presence-lobby.:room": (account, { room }) =>
        state.name === `lobby.${room}` && visitorsOf(state).has(account) && { id: account.id },
    },
  };
}
