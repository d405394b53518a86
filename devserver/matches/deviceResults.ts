import { GAME_IDS } from "../../src/catalog/games";
import {
  type Checked,
  fields,
  isFlag,
  isNumber,
  isText,
  listOf,
  oneOf,
  optional,
} from "../../src/core/checks";
import { DEVICE_PROFILES } from "../../src/device/profiles";
import type { Account } from "../accounts";
import { nowSeconds } from "../clock";
import { refuse } from "../routeGroup";
import { placeOf } from "./matchAnswers";

/** Games that players have finished on their own devices, newest first, for their match lists. */
export type DeviceResults = Map<Account, DeviceGame[]>;

type DeviceGame = ReturnType<typeof gameOf>;

export const createDeviceResults = (): DeviceResults => new Map();

/** Ignores results that were already reported; clients resend them when a response was lost. */
export function addDeviceResult(results: DeviceResults, account: Account, body: object): void {
  if (!isResult(body)) refuse(422, { message: "matches.errors.invalid" });
  const game = gameOf(body);
  const known = results.get(account) ?? [];
  if (known.some(({ id }) => id === game.id)) return;
  results.set(account, [game, ...known]);
}

type ValidResult = Checked<typeof isResult>;

const isResult = fields({
  game: oneOf(...GAME_IDS),
  seats: listOf(isText),
  rankings: listOf(isNumber),
  tiers: optional(listOf(isNumber)),
  draw: optional(isFlag),
  key: isText,
});

function gameOf({ game, seats, rankings, tiers, draw, key }: ValidResult) {
  const me = seats.indexOf("me");
  const hasBots = seats.includes("bot");
  // Players are numbered by seat, starting at 1.
  const winnerId = draw ? null : (rankings[0] ?? null);
  const place = placeOf({ rankings, winnerId, tiers }, me + 1);
  const own = Math.max(0, me);
  const isTeamGame = DEVICE_PROFILES[game]!.capacity.seating === "teams";
  const isPartner = (seat: number) => isTeamGame && seat % 2 === own % 2;
  const company = (isMeant: (seat: number) => boolean) =>
    seats.flatMap((kind, seat) =>
      seat !== own && isMeant(seat) ? { publicId: null, name: null, isBot: kind === "bot" } : [],
    );
  return {
    id: key,
    gameId: game,
    source: hasBots ? "device" : "local",
    rated: false,
    kind: hasBots ? "bot" : "same_device",
    status: "finished",
    finishedAt: new Date(nowSeconds() * 1000).toISOString(),
    partners: company(isPartner),
    opponents: company((seat) => !isPartner(seat)),
    // On a shared phone it isn't known which player the account's owner was.
    myResult: me < 0 ? null : place !== 1 ? "loss" : draw ? "draw" : "win",
    myPlace: me < 0 || isTeamGame || seats.length === 2 ? null : { place, of: seats.length },
  };
}
