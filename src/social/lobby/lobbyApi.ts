import { hexOf } from "@/core/hexKey";
import { apiRequest } from "@/core/requests/request";
import type { ChatMessage } from "../chat/chatMessages";

/** What the server answers of the room that is open to everybody. */
export interface LobbyPage {
  /** Its channel; the server may move a player to another room. */
  channel: string;
  messages: readonly ChatMessage[];
  /** Players whose lines are not shown. */
  hidden: readonly string[];
  cooldowns: { message: Cooldown & { exempt: boolean }; sticker: Cooldown };
}

export interface Cooldown {
  /** How long one waits after each message of one's own. */
  seconds: number;
  /** How much of it is left now. */
  remaining: number;
}

const PATH = "/chat/global";

/** Tells the server's answers to this page from those to another one of the same player. */
const lobbyVisit = hexOf(crypto.getRandomValues(new Uint8Array(12)));

export const lobbyApi = {
  read: (before?: number) =>
    apiRequest<LobbyPage>(before === undefined ? PATH : `${PATH}?before=${before}`, { lobbyVisit }),
  heartbeat: () =>
    apiRequest<{ channel: string }>(`${PATH}/heartbeat`, { method: "POST", lobbyVisit }),
  leave: () => apiRequest(`${PATH}/presence`, { method: "DELETE", keepalive: true, lobbyVisit }),
  say: (kind: "text" | "sticker", body: string) =>
    apiRequest<ChatMessage>(`${PATH}/messages`, {
      body: kind === "text" ? { body, guestVisible: true, guestNamed: true } : { kind, body },
    }),
};
