import type { Party, PartyInboxInvite } from "./party";

export interface PartyState {
  party: Party | null;
  /** Received invitations. */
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

/** Updates can arrive in the wrong order, so older versions are ignored. */
export function withParty(state: PartyState, party: Party | null): PartyState {
  const isSame = party !== null && party.id === state.party?.id;
  if (isSame && party.version < state.party!.version) return state;
  return { ...state, party };
}
