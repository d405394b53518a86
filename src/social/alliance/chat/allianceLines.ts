import type { AllianceRole } from "@/domain/alliances";
import type { PlayerCard } from "@/domain/people";
import type { ChatAuthor, ChatMessage } from "../../chat/chatMessages";

/** A line of an alliance's room. */
export interface AllianceLine extends ChatMessage {
  user: ChatAuthor & { role?: AllianceRole | null };
  /** The line that it answers. */
  replyTo?: ChatReply | null;
  /** What happened in the alliance; on lines of the kind `system`. */
  activity?: ChatActivity | null;
}

export interface ChatReply {
  user: ChatAuthor | null;
  body: string;
  removed: boolean;
}

export interface ChatActivity {
  type:
    | "member_joined"
    | "member_left"
    | "member_kicked"
    | "member_promoted"
    | "member_demoted"
    | "leadership_transferred"
    | (string & {});
  member: PlayerCard | null;
  /** Who did it. */
  actor: PlayerCard | null;
  /** The member's new one. */
  role?: AllianceRole | null;
}
