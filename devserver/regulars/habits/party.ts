import type { Party, PartyMessage } from "../../../src/social/party/party";
import { answerTo } from "../phrases";
import type { Regular } from "../regulars";

const COME_MS = 2500;
const REACT_MS = 1500;
const ANSWER_MS = 3000;
const HEARTBEAT_MS = 60_000;

/** Comes to the party of whoever asks, plays along, and never leads or stays behind alone. */
export default function party(self: Regular): void {
  const me = self.account.publicId;
  let leaveChannel = () => {};

  self.hear<{ partyId: string }>("party.invite", ({ partyId }) => {
    self.after(COME_MS, async () => {
      const joined = await self.call(`POST /party/inbox/${partyId}/accept`);
      if (joined) stay(partyId);
      else self.call(`POST /party/inbox/${partyId}/reject`);
    });
  });

  function stay(partyId: string): void {
    const channel = `presence-party.${partyId}`;
    const ends = [
      self.hear<{ party: Party }>(
        "party.updated",
        (news) => self.after(REACT_MS, () => react(news.party)),
        channel,
      ),
      self.hear<{ message: PartyMessage }>(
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

  function react({ members, leaderId, notReady }: Party): void {
    const person = members.find(({ publicId }) => self.isPerson(publicId));
    if (!members.some(({ publicId }) => publicId === me)) leaveChannel();
    else if (!person) self.call("POST /party/leave");
    else if (leaderId === me) self.call(`POST /party/leader/${person.publicId}`);
    else if (notReady.includes(me)) self.call("PATCH /party/ready", { ready: true });
  }

  /** Of several, one is enough. */
  async function answer({ id, user, kind, body }: PartyMessage): Promise<void> {
    if (!self.isPerson(user.publicId) || kind !== "text") return;
    const said = (await self.call("GET /party/messages")) as
      | { messages: PartyMessage[] }
      | undefined;
    if (said?.messages.at(-1)?.id !== id) return;
    self.call("POST /party/messages", { kind: "text", body: answerTo(body, "friend") });
  }

  // Those who closed their browser are dropped when somebody else gives a sign of life.
  self.every(HEARTBEAT_MS, () => self.call("POST /party/heartbeat"));
}
