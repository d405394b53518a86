import { GAME_IDS } from "../../src/catalog/games";
import type { Account } from "../accounts";
import { textOf } from "../fields";
import { type RouteGroup, refuse, signedIn } from "../routeGroup";

interface Save {
  revision: number;
  save: string;
}

const SLOT = /^tarnivo\.(?:solo|bot|local)\.([a-z0-9]+)(?:\.(?:daily|[1-6]))?$/;
const PAGE_SIZE = 20;
const MAX_SAVE_LENGTH = 1_000_000;

/**
 * Stores unfinished games. A device whose last known save is outdated gets the newest one and can't
 * overwrite it.
 */
export default function gameProgress(): RouteGroup {
  const shelves = new Map<Account, Map<string, Save>>();
  let revisions = 0;

  const shelfOf = (account: Account) => {
    const shelf = shelves.get(account) ?? new Map<string, Save>();
    shelves.set(account, shelf);
    return shelf;
  };

  return {
    calls: {
      "GET /me/game-progress": (call) => {
        const { account } = signedIn(call);
        const after = Number(call.query.get("after")) || 0;
        const newer = [...shelfOf(account)]
          .map(([slot, save]) => ({ slot, ...save }))
          .filter(({ revision }) => revision > after)
          .sort((one, other) => one.revision - other.revision);
        const saves = newer.slice(0, PAGE_SIZE);
        return { owner: account.publicId, saves, more: newer.length > saves.length };
      },
      "PUT /me/game-progress": (call) => {
        const shelf = shelfOf(signedIn(call).account);
        const { slot, base, save } = readSave(call.body);
        const held = shelf.get(slot);
        if (held && held.revision > base) {
          refuse(409, { conflict: held.save, revision: held.revision });
        }
        revisions = Math.max(revisions, base) + 1;
        shelf.set(slot, { revision: revisions, save });
        return { revision: revisions };
      },
    },
  };
}

function readSave(body: Record<string, unknown>): { slot: string; base: number; save: string } {
  const slot = textOf(body.slot);
  const isKnown = GAME_IDS.includes(SLOT.exec(slot)?.[1] ?? "");
  if (!isKnown || !Number.isSafeInteger(body.base) || typeof body.save !== "string") {
    refuse(422, { message: "solo.sync.failed" });
  }
  if (body.save.length > MAX_SAVE_LENGTH) refuse(413, { message: "solo.sync.failed" });
  return { slot, base: Number(body.base), save: body.save };
}
