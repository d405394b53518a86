import { createStore } from "@/core/store";
import type { PartyInboxInvite } from "./party";

/** The received invitations, as last loaded by any screen. */
export const partyInbox = createStore<readonly PartyInboxInvite[]>([]);
