import { randomUUID } from "node:crypto";
import { stickerPacks } from "../../art/drawings/stickers/packs";
import { QUICK_CHATS, TABLE_REACTIONS } from "../../src/match/talk/expressions";
import { type ChatMessage, MESSAGE_LENGTH } from "../../src/social/chat/chatMessages";
import { type Account, cardOf } from "../accounts";
import { nowSeconds } from "../clock";
import { refuse } from "../family";
import { textOf } from "../fields";

/** What is said in one place, oldest first. */
export interface Room {
  lines: ChatMessage[];
  /** How many were ever said there. */
  said: number;
  /** By their author and the key of the request that brought them. */
  byKey: Map<string, ChatMessage>;
}

const PAGE_LINES = 30;
/** So many lines of one player in so many seconds are too many. */
const BURST = { lines: 6, seconds: 5 };

const STICKERS = stickerPacks.flatMap(({ stickers }) => stickers.map(({ key }) => key));
const REACTIONS: readonly string[] = TABLE_REACTIONS.map(({ emoji }) => emoji);

/** Why a line of each kind is refused, or null. */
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
  /** Empty where the request had none. */
  key: string;
}

export function openRoom(): Room {
  return { lines: [], said: 0, byKey: new Map() };
}

/** What the fields of a request say, when it is of a kind that is welcome there. */
export function readLine(fields: Record<string, unknown>, kinds: readonly LineKind[]): SaidLine {
  const kind = kinds.find((each) => each === (fields.kind ?? "text"));
  const body = textOf(fields.body);
  if (!kind) refuse(422, { message: "chat.errors.bad_body" });
  const fault = body ? FAULTS[kind](body) : "chat.errors.empty";
  return fault ? refuse(422, { message: fault }) : { kind, body, key: textOf(fields.key) };
}

/** The line that the same request brought before; only its answer was lost. */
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
  // Whoever reads it later sees its author as they are then.
  return Object.defineProperty(line, "user", { enumerable: true, get: () => cardOf(author) });
}

/** For lines that nobody has just typed. */
export function appendLine(room: Room, said: Omit<ChatMessage, "id" | "seq">): ChatMessage {
  room.said += 1;
  const line = { id: randomUUID(), seq: room.said, ...said };
  room.lines.push(line);
  return line;
}

/** The newest lines, or the newest of those before a number. */
export function pageOf({ lines }: Room, before: string | null) {
  const older = before ? lines.filter(({ seq }) => seq < Number(before)) : lines;
  return { messages: older.slice(-PAGE_LINES), more: older.length > PAGE_LINES };
}

/** Takes a line out, as moderators do; false when there is none of this id. */
export function removeLine(room: Room, id: string | null): boolean {
  const before = room.lines.length;
  room.lines = room.lines.filter((line) => line.id !== id);
  return room.lines.length < before;
}
