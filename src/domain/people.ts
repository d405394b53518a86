import { isFlag, isNumber, isText, nullOr } from "@/core/checks";
import { or, recordReader } from "@/core/reading";
import type { Appearance } from "./appearance";

export interface PlayerCard {
  publicId: string;
  name: string;
  username?: string | null;
  /** Id of a built-in avatar, which is shown if there is no uploaded picture. */
  avatar?: string | null;
  avatarUrl?: string | null;
  appearance?: Appearance | null;
  allianceTag?: string | null;
  isBot?: boolean;
  online?: boolean;
  /** Epoch seconds. */
  lastSeen?: number | null;
  /** The highest camp reached on the mountain, 0 to 5. */
  camp?: number;
  summit?: boolean;
}

export interface CurrentUser extends Omit<PlayerCard, "isBot" | "online" | "lastSeen"> {
  id: number | string;
  /** False until the player has chosen a name, which completes the sign-up. */
  nameChosen: boolean;
  phone?: string | null;
  phoneVerified?: boolean;
  email?: string | null;
  emailVerified?: boolean;
  googleLinked?: boolean;
  /** True if the player may add other ways to sign in. */
  credentialAdditionsEnabled?: boolean;
}

/** From the signed-in player's view: `pending_in` is a request that they have received. */
export type RelationshipStatus =
  "self" | "none" | "pending_in" | "pending_out" | "friends" | "blocked";

export interface FriendsOverview {
  friends: PlayerCard[];
  incoming: PlayerCard[];
  outgoing: PlayerCard[];
  blocked: PlayerCard[];
}

const text = or(nullOr(isText), undefined);
const time = or(nullOr(isNumber), undefined);

export const readAppearance = recordReader<Appearance>({
  frame: text,
  expiresAt: time,
  banner: text,
  bannerExpiresAt: time,
  nameColor: text,
  nameColorExpiresAt: time,
});

/** Without `publicId`, for records that have another id. */
export const CARD_FIELDS = {
  name: or(isText, ""),
  username: text,
  avatar: text,
  avatarUrl: text,
  appearance: readAppearance,
  allianceTag: text,
  isBot: or(isFlag, undefined),
  online: or(isFlag, undefined),
  lastSeen: time,
  camp: or(isNumber, undefined),
  summit: or(isFlag, undefined),
};

export const PLAYER_FIELDS = { publicId: or(isText, ""), ...CARD_FIELDS };

export const readPlayer = recordReader<PlayerCard>(PLAYER_FIELDS);
