import { getCached } from "@/core/requests/readCache";
import { type ResourceState, useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import type { PartyAnswer } from "@/social/party/partyApi";
import { partyInbox } from "@/social/party/partyInbox";
import { useOpenInvites } from "@/social/party/useOpenInvites";

/** Whoever asks at the same time shares one request. */
const read = () => getCached<PartyAnswer>("/party");

export interface MyParty extends Pick<ResourceState<PartyAnswer>, "loading" | "failed" | "reload"> {
  inParty: boolean;
  /** An invitation waits for an answer. */
  invited: boolean;
}

/** Whether friends wait for the player. */
export function useMyParty(): MyParty {
  const { data, loading, failed, reload } = useResource(read, { owner: useSessionToken() });
  const invited = useOpenInvites(useStore(partyInbox)).length > 0;
  return { inParty: Boolean(data?.party), invited, loading, failed, reload };
}
