import type { PlayerId } from "@/runtime/rules/state";
import type { ChatAuthor, ChatMessage } from "@/social/chat/chatMessages";

/** What somebody at a table says without typing it. */
export interface TableExpression {
  kind: "reaction" | "quick" | "sticker";
  /** The emoji, or the key of a quick message or sticker. */
  body: string;
}

/** In the order in which they are offered. */
export const TABLE_REACTIONS = [
  { emoji: "👍", expression: "cheer", label: "cheer" },
  { emoji: "❤️", expression: "heart", label: "love" },
  { emoji: "😂", expression: "laugh", label: "laugh" },
  { emoji: "😮", expression: "surprise", label: "wow" },
  { emoji: "👏", expression: "applause", label: "applause" },
  { emoji: "🤝", expression: "respect", label: "respect" },
  { emoji: "🎲", expression: "lucky", label: "lucky" },
  { emoji: "🏆", expression: "champion", label: "champion" },
] as const;

export const QUICK_CHAT_GROUPS = [
  { name: "friendly", keys: ["hi", "gg", "nice", "hurry", "one_more", "thanks"] },
  { name: "banter", keys: ["watch_this", "comeback", "not_over", "lucky_move", "your_move"] },
  { name: "feeling", keys: ["luck", "oops", "close_call"] },
] as const;

export const QUICK_CHATS: readonly string[] = QUICK_CHAT_GROUPS.flatMap(({ keys }) => keys);

/** Something just said at a table, for as long as it shows. */
export interface ExpressionNotice {
  id: string;
  /** `bot`: a line of a bot on this device, already in words. */
  kind: TableExpression["kind"] | "text" | "bot" | (string & {});
  body: string;
  from: ExpressionSender;
  /** Epoch milliseconds; what comes from the server has none, and shows first. */
  at?: number;
  /** Said by the way, and to nobody: a screen reader that follows the game is not told. */
  aside?: boolean;
}

export interface ExpressionSender extends Pick<ChatAuthor, "avatar" | "avatarUrl" | "appearance"> {
  /** Null at a table without accounts. */
  publicId: string | null;
  playerId?: PlayerId;
  name: string;
}

type Said = Pick<ExpressionNotice, "kind" | "body">;

/** The reaction that a line is, or null. */
export function tableReaction({ kind, body }: Said) {
  return (kind === "reaction" && TABLE_REACTIONS.find(({ emoji }) => emoji === body)) || null;
}

/** A line in words. Keys come from other devices, which may know newer ones. */
export function expressionText(said: Said, t: (key: string) => string): string {
  const reaction = tableReaction(said);
  if (reaction) return t(`match.reactionLabels.${reaction.label}`);
  if (said.kind === "sticker") return t("match.stickerMessage");
  const isKnown = said.kind === "quick" && QUICK_CHATS.includes(said.body);
  return isKnown ? t(`quickchat.${said.body}`) : said.body;
}

export function toTableChatLine({ id, kind, body, user }: ChatMessage): ExpressionNotice {
  return { id, kind, body, from: user };
}

const MOST_NOTICES = 12;

/** When there are too many, the one on screen stays and the next in line goes. */
export function appendNotice(
  notices: readonly ExpressionNotice[],
  notice: ExpressionNotice,
): readonly ExpressionNotice[] {
  const kept = notices.length < MOST_NOTICES ? notices : [notices[0]!, ...notices.slice(2)];
  return [...kept, notice];
}
