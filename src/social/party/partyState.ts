import type { Party, PartyInboxInvite } from "./party";

/** What this page knows of the player's party. */
export interface PartyState {
  party: Party | null;
  /** The invitations that the player has received. */
  invites: readonly PartyInboxInvite[];
  loaded: boolean;
  failed: boolean;
}

export const NO_PARTY: PartyState = {
  party: null,
  invites: [],
  loaded: false,
  failed: false,
};

/** News come by several ways and may overtake each other: an older record changes nothing. */
export function withParty(state: PartyState, party: Party | null): PartyState {
  const isSame = party !== null && party.id === state.party?.id;
  if (isSame && party.version < state.party!.version) return state;
  return { ...state, party };
}
