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

/** Token id of the session that has to tell how its player came. */
const PENDING_KEY = "tarnivo.first-touch.pending.v1";

/** Somebody has signed up: what is known of how they came belongs to their account. */
export function markFirstTouchPending(token: string): void {
  const id = tokenId(token);
  if (id) localStore.set(PENDING_KEY, id);
}

/** Tells it once, when this session has to; without a session nobody has to any more. */
export async function reportFirstTouch(token: string | null): Promise<void> {
  if (token === null) localStore.remove(PENDING_KEY);
  if (token === null || !isPending(token)) return;
  // All open tabs hear of the new session; one of them tells.
  const tell = () => tellFirstTouch(token);
  if (!navigator.locks) await tell();
  else await navigator.locks.request(PENDING_KEY, { ifAvailable: true }, (lock) => lock && tell());
}

async function tellFirstTouch(token: string): Promise<void> {
  const surface = platformKind();
  const origin = surface === "android" ? await readInstallOrigin() : null;
  // Somebody else may have signed in meanwhile.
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
  // What the server refuses for good is not told again.
  const isSettled = status > 0 && status < 500;
  if (!isSettled || !isPending(token)) return;
  localStore.remove(PENDING_KEY);
  forgetFirstTouch();
  clearCarriedAnswer();
}

const isPending = (token: string) =>
  token === sessionToken.get() && localStore.get(PENDING_KEY) === tokenId(token);
