/*
 * Brings the account into parties, either by accepting an invitation or by opening a party for
 * somebody who asks to play. Both ways lead to `stay`, which follows the party's channel and
 * replaces the listeners of the previous one. `react` then decides the next step from the state of
 * the party, after updates and on a slow heartbeat.
 */
import type { ChatMessage } from "../../../src/social/chat/chatMessages";
import { type Party, type PartyMessage, readParty } from "../../../src/social/party/party";
import { gameFor } from "../gameFor";
import { answerTo, asksToPlay, BUSY, sayLike } from "../phrases";
import type { Regular } from "../regulars";

const COME_MS = 2500;
/**
 * Longer than the 4 seconds that the written answer to a direct message takes, so the words arrive
 * before the invitation they announce.
 */
const INVITE_MS = 5000;
const REACT_MS = 1500;
const ANSWER_MS = 3000;
const HEARTBEAT_MS = 60_000;

/** Accepts invitations, invites people who ask for a game, and leaves parties without people. */
export default function party(self: Regular): void {
  const me = self.account.publicId;
  let leaveChannel = () => {};

  self.listen<{ partyId: string }>("party.invite", ({ partyId }) => {
    self.after(COME_MS, async () => {
      // The account may still wait in a party of its own. One with a person in it is kept, and if
      // accepting then fails, the new invitation is rejected.
      await leaveEmptyTable();
      const joined = await self.call(`POST /party/inbox/${partyId}/accept`);
      if (joined) stay(partyId);
      else self.call(`POST /party/inbox/${partyId}/reject`);
    });
  });

  self.listen<ChatMessage>("chat.message", ({ user, kind, body }) => {
    if (!self.isPerson(user.publicId) || kind !== "text" || !asksToPlay(body)) return;
    self.after(INVITE_MS, () => invite(`${user.publicId}`, body));
  });

  /** Opens a quick party, which starts as soon as the guest joins. */
  async function invite(guest: string, request: string): Promise<void> {
    const gameId = gameFor(request, self.account);
    await leaveEmptyTable();
    const opened = readParty(await self.call("POST /party", { quick: true, gameId, seats: 2 }));
    // If no party could be opened, the guest is told so in the language of the request.
    if (!opened) return void self.call(`POST /dm/${guest}`, { body: sayLike(request, BUSY) });
    // Listens before the invitation goes out, so that the guest's arrival is not missed.
    stay(opened.id);
    self.call(`POST /party/invites/${guest}`);
  }

  /** Leaves a party that an earlier guest has not joined. */
  async function leaveEmptyTable(): Promise<void> {
    const own = readParty(await self.call("GET /party"));
    if (own && !personIn(own)) await self.call("POST /party/leave");
  }

  function stay(partyId: string): void {
    const channel = `presence-party.${partyId}`;
    const ends = [
      self.listen<{ party: Party }>(
        "party.updated",
        (news) => self.after(REACT_MS, () => react(news.party)),
        channel,
      ),
      self.listen<{ message: PartyMessage }>(
        "party.message",
        ({ message }) => self.after(ANSWER_MS * (1 + Math.random()), () => answer(message)),
        channel,
      ),
    ];
    leaveChannel();
    leaveChannel = () => {
      for (const end of ends) end();
    };
  }

  const personIn = ({ members }: Party) => members.find(({ publicId }) => self.isPerson(publicId));

  function react(now: Party): void {
    const { members, invites, leaderId, notReady } = now;
    const person = personIn(now);
    // The order matters, as one update leads to one step at most. If the account leads a party
    // with a person in it and is not ready, it first hands over the lead. The update after that
    // finds another leader and reaches the last branch, where it gets ready. An empty party is
    // left only when no invitation is open, since a guest may still come.
    if (!members.some(({ publicId }) => publicId === me)) leaveChannel();
    else if (!person && invites.length === 0) self.call("POST /party/leave");
    else if (person && leaderId === me) self.call(`POST /party/leader/${person.publicId}`);
    else if (notReady.includes(me)) self.call("PATCH /party/ready", { ready: true });
  }

  /** Answers only if nobody else has written since. */
  async function answer({ id, user, kind, body }: PartyMessage): Promise<void> {
    if (!self.isPerson(user.publicId) || kind !== "text") return;
    const said = (await self.call("GET /party/messages")) as
      | { messages: PartyMessage[] }
      | undefined;
    // The list is fetched after the delay, so an answer that another account wrote meanwhile is
    // seen here.
    if (said?.messages.at(-1)?.id !== id) return;
    self.call("POST /party/messages", { kind: "text", body: answerTo(body, "table") });
  }

  // There is no event when an invitation expires or a guest closes the browser.
  self.every(HEARTBEAT_MS, async () => {
    const own = readParty(await self.call("GET /party"));
    if (own) react(own);
  });
}
