/*
 * Defines the requests of the public chat room and checks their answers before the lobby uses
 * them. Reading, heartbeat and leaving carry the same visit id, which is created once when the
 * module loads. Pages and heartbeats need a channel, since the lobby decides by it which room to
 * show and join.
 */
import { isFlag, isNumber, isText } from "@/core/checks";
import { hexOf } from "@/core/hexKey";
import { lenientReader, or, strictReader } from "@/core/reading";
import { readAnswer } from "@/core/requests/readAnswer";
import { apiRequest } from "@/core/requests/request";
import { type ChatMessage, readHidden, readLine, readLines } from "../chat/chatMessages";

export interface LobbyPage {
  /** The room's channel. The server can move players to another room. */
  channel: string;
  messages: readonly ChatMessage[];
  /** Ids of players whose messages aren't shown. */
  hidden: readonly string[];
  cooldowns: { message: Cooldown & { exempt: boolean }; sticker: Cooldown };
}

export interface Cooldown {
  /** Waiting time after each message. */
  seconds: number;
  /** Remaining waiting time. */
  remaining: number;
}

/**
 * A missing or unusable number becomes 0, which means no wait.
 */
const COOLDOWN = { seconds: or(isNumber, 0), remaining: or(isNumber, 0) };

/**
 * Just the channel is required; the other fields have readers of their own.
 */
const readPage = strictReader(
  { channel: isText },
  {
    messages: readLines,
    hidden: readHidden,
    cooldowns: lenientReader({
      message: lenientReader({ ...COOLDOWN, exempt: or(isFlag, false) }),
      sticker: lenientReader(COOLDOWN),
    }),
  },
);

const PATH = "/chat/global";

/** Distinguishes this page from the player's other tabs. */
const lobbyVisit = hexOf(crypto.getRandomValues(new Uint8Array(12)));

export const lobbyApi = {
  // Compared with undefined, so that a sequence number of 0 is still sent.
  read: (before?: number) =>
    readAnswer(
      apiRequest(before === undefined ? PATH : `${PATH}?before=${before}`, { lobbyVisit }),
      readPage,
    ),
  heartbeat: () =>
    readAnswer(
      apiRequest(`${PATH}/heartbeat`, { method: "POST", lobbyVisit }),
      strictReader({ channel: isText }, {}),
    ),
  // `keepalive` lets the request finish after the page is gone.
  leave: () => apiRequest(`${PATH}/presence`, { method: "DELETE", keepalive: true, lobbyVisit }),
  // `key` comes from the caller and identifies the message to the server. A text is sent without
  // its kind, a sticker with it.
  say: (kind: "text" | "sticker", body: string, key: string) =>
    readAnswer(
      apiRequest(`${PATH}/messages`, {
        body:
          kind === "text"
            ? { body, key, guestVisible: true, guestNamed: true }
            : { kind, body, key },
      }),
      readLine,
    ),
};
