/*
 * Lets the player put on or take off cosmetic items and tells them the outcome in a toast.
 * `change` sends the request through `useEconomyWrite` with the default key, so one hook instance
 * handles one change at a time. Afterwards the account and the screen's data are reloaded
 * together; if the response got lost, the reloaded appearance shows whether the change took place.
 * On success the new appearance goes to `dressed`.
 */
import { fieldsOf } from "@/core/reading";
import { sendReport } from "@/core/requests/sendReport";
import type { Appearance } from "@/domain/appearance";
import { readAppearance } from "@/domain/people";
import { cosmeticFrameId, cosmeticKind } from "@/ui/avatars/cosmetics";
import { useToast } from "@/ui/toasts/useToast";
import { peekMe, reloadMe } from "../currentUser";
import { economyApi, economyErrorKey } from "./economyApi";
import type { LookPrize } from "./shopRecords";
import { useEconomyWrite } from "./useEconomyWrite";

/** Events about frames that are counted. */
export type FrameEvent =
  "exposure" | "preview" | "equip_intent" | "remove_intent" | "purchase_intent";

/** Sends the event; other items aren't counted. Returns whether it was sent. */
export function sendFrameEvent(slug: string, action: FrameEvent): boolean {
  const frame = cosmeticFrameId(slug);
  // For an item without a frame id, `&&` stops before anything is sent, and the result is false.
  return frame !== null && sendReport("/store/frame-events", { frame, action });
}

export interface LookChange {
  busy: boolean;
  /** Puts an item on or takes it off. */
  change(look: Pick<LookPrize, "id" | "slug">, remove: boolean): void;
}

const NOTHING_ELSE = async () => true;

/**
 * Changes what the player wears and shows the result. `dressed` is called with the new appearance,
 * `reread` reloads the screen's data.
 */
export function useLookChange({
  dressed,
  reread = NOTHING_ELSE,
}: {
  dressed(appearance: Appearance): void;
  reread?(): Promise<boolean>;
}): LookChange {
  const pushToast = useToast();
  const { busy, write } = useEconomyWrite(async () => {
    const [status, isRead] = await Promise.all([reloadMe({ afterChange: true }), reread()]);
    // Both must succeed, since false keeps the retries going after a lost response.
    return status === 200 && isRead;
  });

  function change({ id, slug }: Pick<LookPrize, "id" | "slug">, remove: boolean): void {
    const slot = cosmeticKind(slug);
    // `removeLook` needs a slot, so an item without one can't be taken off.
    if (remove && slot === null) return;
    const icon = remove ? "frameRemove" : "frameAdd";
    const removedKey = slot === "frame" ? "removed" : "lookRemoved";
    void write({
      send() {
        sendFrameEvent(slug, remove ? "remove_intent" : "equip_intent");
        return remove && slot ? economyApi.removeLook(slot) : economyApi.equip(id);
      },
      recall() {
        const appearance = peekMe()?.appearance ?? {};
        const isWorn = Object.values(appearance).includes(slug);
        // Putting on has worked if the item is worn, taking off if it isn't. With `remove` true
        // and the slug still worn, true !== true gives false: not processed. Otherwise the
        // appearance is returned under the field name that `receive` reads.
        return isWorn !== remove && { appearance };
      },
      receive(result) {
        if (!result.ok) {
          const messageKey = economyErrorKey(result, "economy.errors.item_not_owned");
          pushToast({ icon, messageKey, tone: "danger" });
          return;
        }
        const messageKey = `economy.store.${remove ? removedKey : "equippedToast"}`;
        pushToast({ icon, messageKey, tone: "success" });
        dressed(readAppearance(fieldsOf(result.data).appearance) ?? {});
      },
    });
  }

  return { busy: busy.length > 0, change };
}
