/*
 * Plays one account's part in alliances. It reads the shared alliance state directly but changes
 * it through API calls, as a player's device would. Events and a regular look around schedule
 * delayed steps, and these look up the account's alliance again when they run, because it may have
 * changed meanwhile. `leaveRoom` holds the end of the current chat listener, so that the account
 * follows one room at a time.
 */
import type { PlayerCard } from "../../../src/domain/people";
import type { ChatMessage } from "../../../src/social/chat/chatMessages";
import { createAccounts, playerBy } from "../../accounts";
import { createAlliances, type KeptAlliance } from "../../alliances/alliances";
import type { Platform } from "../../routeGroup";
import { approachNewcomers } from "../newcomers";
import { ALLY_HELLO, ALLY_WELCOME, answerTo, anyOf, languageOf } from "../phrases";
import type { Regular } from "../regulars";

const LOOK_AROUND_MS = 5000;
/** Gives new players time to look around, and founders a moment with their new alliance. */
const INVITE_MS = 20_000;
const APPLY_MS = 10_000;
const ANSWER_MS = 3000;

interface Pending {
  requests: { id: string; applicant: PlayerCard }[];
}

/**
 * Invites people into its alliance and accepts their requests. Without one, applies to alliances
 * that people lead. Takes part in the chat.
 */
export default function alliances(self: Regular, platform: Platform): void {
  const all = platform.part(createAlliances);
  const accounts = platform.part(createAccounts);
  const me = self.account.publicId;
  const own = () => all.of(me);
  let leaveRoom = () => {};

  self.listen("alliance.application", () => self.after(ANSWER_MS, review));
  self.listen("alliance.joined", () => {
    enterRoom();
    self.after(ANSWER_MS, () => say(own(), ALLY_HELLO));
  });
  // The chat listener ends only if the account has no alliance by now. If it has one, the listener
  // stays.
  self.listen("alliance.ended", () => own() ?? leaveRoom());
  self.listen("alliance.invite", () => {
    self.after(ANSWER_MS, async () => {
      const mine = (await self.call("GET /alliances/mine")) as { invitations: { id: string }[] };
      // Membership is checked after the delay, not when the event came. An account that has joined
      // an alliance in between therefore rejects.
      for (const { id } of mine.invitations) {
        self.call(`POST /alliance-invitations/${id}/${own() ? "reject" : "accept"}`);
      }
    });
  });

  async function review(): Promise<void> {
    const alliance = own();
    // Without an alliance `pending` is undefined and the loop below has nothing to do. Otherwise
    // one run approves every request in the response, not just the one that caused the event.
    const pending = alliance && (await self.call(`GET /alliances/${alliance.id}/pending`));
    for (const { id } of (pending as Pending | undefined)?.requests ?? []) {
      self.call(`POST /alliance-requests/${id}/approve`);
    }
  }

  /** Alliances that it has already applied to. */
  const applied = new Set<KeptAlliance>();
  self.every(LOOK_AROUND_MS, () => {
    if (own()) return;
    // Takes one alliance per round at most, and only if its leader is a person.
    const inviting = [...all.byId.values()].find(
      (alliance) =>
        !applied.has(alliance) &&
        !alliance.disbanded &&
        alliance.joinPolicy !== "invite_only" &&
        [...alliance.members].some(([id, { role }]) => role === "leader" && self.isPerson(id)),
    );
    if (!inviting) return;
    // Marked now and not after the call: rounds come every 5 seconds and the application waits 10,
    // so later rounds would pick the same alliance again.
    applied.add(inviting);
    self.after(APPLY_MS, () => self.call(`POST /alliances/${inviting.id}/join`));
  });

  function enterRoom(): void {
    const alliance = own();
    // Must come first, also when there is no new alliance. Two listeners in one room would react
    // twice to each message.
    leaveRoom();
    if (!alliance) return;
    // The random factor gives a delay between 3 and 6 seconds. Accounts in the same room thus
    // seldom write together, and the first to write silences the others through the check in
    // `react`.
    leaveRoom = self.listen<ChatMessage>(
      "chat.message",
      (line) => self.after(ANSWER_MS * (1 + Math.random()), () => react(alliance, line)),
      `presence-alliance.${alliance.id}`,
    );
  }

  /** Greets new members and answers messages, unless somebody has written since. */
  function react(alliance: KeptAlliance, { id, kind, body, user }: ChatMessage): void {
    if (!self.isPerson(user.publicId) || alliance.room.lines.at(-1)?.id !== id) return;
    const hasJoined = alliance.room.happenings.get(id)?.type === "member_joined";
    if (kind === "text") say(alliance, answerTo(body, "table"));
    else if (hasJoined) say(alliance, ALLY_WELCOME);
  }

  /** Writes in the language of the alliance's leader. */
  function say(alliance: KeptAlliance | undefined, what: string | typeof ALLY_HELLO): void {
    if (!alliance) return;
    const [leader] = [...alliance.members].find(([, { role }]) => role === "leader") ?? [];
    const account = playerBy(accounts, leader);
    // Falls back to Persian if the alliance has no leader or the leader has no account.
    const language = account ? languageOf(account) : "fa";
    const body = typeof what === "string" ? what : anyOf(what[language]);
    self.call(`POST /alliances/${alliance.id}/chat`, { kind: "text", body });
  }

  // Covers an alliance that the account is in before any event arrives.
  self.after(0, enterRoom);
  if (self.manner !== "host") return;
  approachNewcomers(self, platform, {
    fits: ({ publicId }) => all.of(publicId) === undefined,
    after: INVITE_MS,
    approach: ({ publicId }) => self.call(`POST /alliances/${own()?.id}/invitations/${publicId}`),
  });
}
