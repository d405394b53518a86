import type { PlayerId } from "@/runtime/rules/state";
import type { ChatAuthor, ChatMessage } from "@/social/chat/chatMessages";

/** Something a player sends without typing. */
export interface TableExpression {
  kind: "reaction" | "quick" | "sticker";
  /** The emoji, or the key of a quick message or sticker. */
  body: string;
}

/** In display order. */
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

/** A recent message, kept until it has been shown. */
export interface ExpressionNotice {
  id: string;
  /** `bot`: a line of a bot on this device, already translated. */
  kind: TableExpression["kind"] | "text" | "bot" | (string & {});
  body: string;
  from: ExpressionSender;
  /** Epoch milliseconds. Only set for messages of this device. */
  at?: number;
  /** An unprompted remark of a bot. Not announced, so that screen readers can follow the game. */
  aside?: boolean;
}

export interface ExpressionSender extends Pick<ChatAuthor, "avatar" | "avatarUrl" | "appearance"> {
  /** Null at a table without accounts. */
  publicId: string | null;
  playerId?: PlayerId;
  name: string;
}

type Said = Pick<ExpressionNotice, "kind" | "body">;

export function tableReaction({ kind, body }: Said) {
  return (kind === "reaction" && TABLE_REACTIONS.find(({ emoji }) => emoji === body)) || null;
}

/** Unknown keys are shown as they are: other devices may run a newer version. */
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

const MAX_NOTICES = 12;

/** A full queue keeps its first notice, which is on screen, and drops the second. */
export function appendNotice(
  notices: readonly ExpressionNotice[],
  notice: ExpressionNotice,
): readonly ExpressionNotice[] {
  const kept = notices.length < MAX_NOTICES ? notices : [notices[0]!, ...notices.slice(2)];
  return [...kept, notice];
}
