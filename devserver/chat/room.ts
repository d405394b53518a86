import { randomUUID } from "node:crypto";
import { stickerPacks } from "../../art/drawings/stickers/packs";
import { QUICK_CHATS, TABLE_REACTIONS } from "../../src/match/talk/expressions";
import { type ChatMessage, MESSAGE_LENGTH } from "../../src/social/chat/chatMessages";
import { type Account, cardOf } from "../accounts";
import { nowSeconds } from "../clock";
import { textOf } from "../fields";
import { refuse } from "../routeGroup";

/** The messages of one chat, oldest first. */
export interface Room {
  lines: ChatMessage[];
  /** Number of messages ever sent, including deleted ones. */
  said: number;
  /** Keyed by author and request key, to recognise repeated requests. */
  byKey: Map<string, ChatMessage>;
}

const PAGE_LINES = 30;
/** Rate limit per player. */
const BURST = { lines: 6, seconds: 5 };

const STICKERS = stickerPacks.flatMap(({ stickers }) => stickers.map(({ key }) => key));
const REACTIONS: readonly string[] = TABLE_REACTIONS.map(({ emoji }) => emoji);

/** Checks the body of each kind of message. Returns an error key, or null. */
const FAULTS = {
  text: (body) => (body.length > MESSAGE_LENGTH ? "chat.errors.too_long" : null),
  quick: (body) => (QUICK_CHATS.includes(body) ? null : "chat.bad_quick"),
  reaction: (body) => (REACTIONS.includes(body) ? null : "chat.bad_reaction"),
  sticker: (body) => (STICKERS.includes(body) ? null : "chat.bad_sticker"),
} satisfies Record<string, (body: string) => string | null>;

export type LineKind = keyof typeof FAULTS;

interface SaidLine {
  kind: LineKind;
  body: string;
  /** Empty if the request had none. */
  key: string;
}

export function openRoom(): Room {
  return { lines: [], said: 0, byKey: new Map() };
}

/** Reads a message from a request; refuses kinds that are not in `kinds`. */
export function readLine(fields: Record<string, unknown>, kinds: readonly LineKind[]): SaidLine {
  const kind = kinds.find((each) => each === (fields.kind ?? "text"));
  const body = textOf(fields.body);
  if (!kind) refuse(422, { message: "chat.errors.bad_body" });
  const fault = body ? FAULTS[kind](body) : "chat.errors.empty";
  return fault ? refuse(422, { message: fault }) : { kind, body, key: textOf(fields.key) };
}

/** The message that an earlier attempt of the same request has added; its response was lost. */
export const lineAgain = (room: Room, author: Account, { key }: SaidLine) =>
  room.byKey.get(`${author.id} ${key}`);

export function addLine(room: Room, author: Account, { kind, body, key }: SaidLine): ChatMessage {
  const at = nowSeconds();
  const isRecent = (line: ChatMessage) =>
    line.user.publicId === author.publicId && line.at > at - BURST.seconds;
  if (room.lines.filter(isRecent).length >= BURST.lines) {
    refuse(429, { message: "chat.throttled" }, BURST.seconds);
  }
  const line = appendLine(room, { kind, body, at, user: cardOf(author) });
  if (key) room.byKey.set(`${author.id} ${key}`, line);
  // A getter, so that readers always see the author's current name and looks.
  return Object.defineProperty(line, "user", { enumerable: true, get: () => cardOf(author) });
}

/** Adds a message without rate limit or request key. */
export function appendLine(room: Room, said: Omit<ChatMessage, "id" | "seq">): ChatMessage {
  room.said += 1;
  const line = { id: randomUUID(), seq: room.said, ...said };
  room.lines.push(line);
  return line;
}

/** The newest messages, or the newest before a `seq`. */
export function pageOf({ lines }: Room, before: string | null) {
  const older = before ? lines.filter(({ seq }) => seq < Number(before)) : lines;
  return { messages: older.slice(-PAGE_LINES), more: older.length > PAGE_LINES };
}

/** Deletes a message, as moderators do. Returns false if there is none with this id. */
export function removeLine(room: Room, id: string | null): boolean {
  const before = room.lines.length;
  room.lines = room.lines.filter((line) => line.id !== id);
  return room.lines.length < before;
}
