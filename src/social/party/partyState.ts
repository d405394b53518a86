import type { Party, PartyInboxInvite, PartyMessage } from "./party";

/** What this page knows of the player's party. */
export interface PartyState {
  party: Party | null;
  /** The invitations that the player has received. */
  invites: readonly PartyInboxInvite[];
  messages: readonly PartyMessage[];
  /** Players whose lines are not to be seen. */
  hidden: readonly string[];
  loaded: boolean;
  failed: boolean;
}

export const NO_PARTY: PartyState = {
  party: null,
  invites: [],
  messages: [],
  hidden: [],
  loaded: false,
  failed: false,
};

/** News come by several ways and may overtake each other: an older record changes nothing. */
export function withParty(state: PartyState, party: Party | null): PartyState {
  const isSame = party !== null && party.id === state.party?.id;
  if (isSame && party.version < state.party!.version) return state;
  return { ...state, party, ...(!isSame && { messages: [] }) };
}

/** One line more; a line may arrive twice. */
export function withMessage(state: PartyState, message: PartyMessage): PartyState {
  const isKnown = state.messages.some(({ id }) => id === message.id);
  if (isKnown || !isSeen(message, state.hidden)) return state;
  return { ...state, messages: inOrder([...state.messages, message]) };
}

/** What was said so far, as the server answers it; lines that came meanwhile stay. */
export function withMessages(
  state: PartyState,
  read: readonly PartyMessage[],
  hidden: readonly string[],
): PartyState {
  const known = new Set(read.map(({ id }) => id));
  const later = state.messages.filter(({ id }) => !known.has(id));
  const messages = [...read, ...later].filter((message) => isSeen(message, hidden));
  return { ...state, hidden, messages: inOrder(messages) };
}

function isSeen({ user }: PartyMessage, hidden: readonly string[]): boolean {
  return user.publicId === null || !hidden.includes(user.publicId);
}

const inOrder = (messages: PartyMessage[]) => messages.sort((one, other) => one.id - other.id);
