import { platformKind } from "@/core/native/nativeShell";
import { RELEASE_CHANNEL } from "@/core/native/releaseChannel";
import { apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { tokenId } from "@/core/session/tokenId";
import { localStore } from "@/core/storage";
import { campaignOf, forgetFirstTouch, readFirstTouch } from "./firstTouch";
import { carriedAnswer, clearCarriedAnswer } from "./heardAnswer";
import { readInstallOrigin } from "./installKind";
import { noteArrival } from "./noteArrival";

/** Stores the token id of the session that still has to report its origin. */
const PENDING_KEY = "tarnivo.first-touch.pending.v1";

/** Call it after a sign-up: the visitor's origin is then reported for the new account. */
export function markFirstTouchPending(token: string): void {
  const id = tokenId(token);
  if (id) localStore.set(PENDING_KEY, id);
}

/**
 * Reports the visitor's origin once, if this session has to. Without a session, the pending report
 * is dropped.
 */
export async function reportFirstTouch(token: string | null): Promise<void> {
  if (token === null) localStore.remove(PENDING_KEY);
  if (token === null || !isPending(token)) return;
  // All open tabs get the new session, but only one must report.
  const send = () => sendFirstTouch(token);
  if (!navigator.locks) await send();
  else await navigator.locks.request(PENDING_KEY, { ifAvailable: true }, (lock) => lock && send());
}

async function sendFirstTouch(token: string): Promise<void> {
  const surface = platformKind();
  const origin = surface === "android" ? await readInstallOrigin() : null;
  // Another player may have signed in meanwhile.
  if (!isPending(token)) return;

  noteArrival();
  const known = readFirstTouch();
  const { at: touchedAt, ...touch } = known ?? {};
  const isFromCampaign = known?.utmSource || known?.utmMedium || known?.utmCampaign;
  const { status } = await apiRequest("/me/acquisition", {
    body: {
      surface,
      ...(surface === "android" && RELEASE_CHANNEL === "direct" && { store: "direct" }),
      ...(origin?.installer && { installer: origin.installer }),
      ...(origin && !isFromCampaign && campaignOf(origin.campaign)),
      ...touch,
      touchedAt,
      heard: carriedAnswer() ?? undefined,
    },
  });
  // Client errors are final; only lost requests and server errors are retried.
  const isSettled = status > 0 && status < 500;
  if (!isSettled || !isPending(token)) return;
  localStore.remove(PENDING_KEY);
  forgetFirstTouch();
  clearCarriedAnswer();
}

const isPending = (token: string) =>
  token === sessionToken.get() && localStore.get(PENDING_KEY) === tokenId(token);
