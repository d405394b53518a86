/*
 * Defines what a line of the alliance room contains and how to read it from unknown data. The HTTP
 * answers and the live channels use the same reader, so the room can merge lines from both.
 */
import { isFlag, isText, oneOf } from "@/core/checks";
import { lenientReader, or, recordReader } from "@/core/reading";
import { ALLIANCE_ROLES, type AllianceRole } from "@/domain/alliances";
import { type PlayerCard, readPlayer } from "@/domain/people";
import {
  AUTHOR_FIELDS,
  type ChatAuthor,
  type ChatMessage,
  LINE_FIELDS,
} from "../../chat/chatMessages";

export interface AllianceLine extends ChatMessage {
  user: ChatAuthor & { role?: AllianceRole | null };
  replyTo?: ChatReply | null;
  /** For messages of the kind `system`: what happened. */
  activity?: ChatActivity | null;
}

export interface ChatReply {
  user: ChatAuthor | null;
  body: string;
  /**
   * If true, the quote shows a fixed text in place of the author and body.
   */
  removed: boolean;
}

export interface ChatActivity {
  /**
   * The last member accepts other strings too, while editors still suggest the listed names.
   */
  type:
    | "member_joined"
    | "member_left"
    | "member_kicked"
    | "member_promoted"
    | "member_demoted"
    | "leadership_transferred"
    | (string & {});
  member: PlayerCard | null;
  /** The player who did it. */
  actor: PlayerCard | null;
  /** The member's new role. */
  role?: AllianceRole | null;
}

/**
 * A role that isn't in the list becomes null, so an unfamiliar one doesn't reach the text keys or
 * badge colours.
 */
const readRole = or(oneOf(...ALLIANCE_ROLES), null);

/**
 * Adds the alliance's own fields to those of a general chat line. Absent texts become "" and an
 * absent `removed` becomes false.
 */
export const readAllianceLine = recordReader<AllianceLine>({
  ...LINE_FIELDS,
  user: lenientReader({ ...AUTHOR_FIELDS, role: readRole }),
  replyTo: recordReader({
    user: recordReader(AUTHOR_FIELDS),
    body: or(isText, ""),
    removed: or(isFlag, false),
  }),
  activity: recordReader({
    type: or(isText, ""),
    member: readPlayer,
    actor: readPlayer,
    role: readRole,
  }),
});
