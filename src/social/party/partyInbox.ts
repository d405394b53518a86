import { createStore } from "@/core/store";
import type { PartyInboxInvite } from "./party";

/** The invitations that the player has received, as they were last read anywhere on the page. */
export const partyInbox = createStore<readonly PartyInboxInvite[]>([]);
