import { isFlag, isNumber, isText, nullOr } from "@/core/checks";
import { or, recordReader } from "@/core/reading";
import type { Appearance } from "./appearance";

/** What every card, seat and row needs to show a player. */
export interface PlayerCard {
  publicId: string;
  name: string;
  username?: string | null;
  /** Id of a built-in avatar; shown when no picture was uploaded. */
  avatar?: string | null;
  avatarUrl?: string | null;
  appearance?: Appearance | null;
  /** The tag of their alliance. */
  allianceTag?: string | null;
  isBot?: boolean;
  online?: boolean;
  /** Epoch seconds. */
  lastSeen?: number | null;
  /** The highest mountain camp reached, 0 to 5. */
  camp?: number;
  summit?: boolean;
}

/** The signed-in player's own record. */
export interface CurrentUser extends Omit<PlayerCard, "isBot" | "online" | "lastSeen"> {
  id: number | string;
  /** False until the player has picked a name; sign-up is not over before. */
  nameChosen: boolean;
  phone?: string | null;
  phoneVerified?: boolean;
  email?: string | null;
  emailVerified?: boolean;
  googleLinked?: boolean;
  /** Whether the server lets the player add further ways to sign in. */
  credentialAdditionsEnabled?: boolean;
}

/** How the player stands to somebody; `pending_in` is a request that they have received. */
export type RelationshipStatus =
  "self" | "none" | "pending_in" | "pending_out" | "friends" | "blocked";

/** Everyone the player is connected with. */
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

/** How whatever else a card shows is read, for the tables of records with an id of their own. */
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
