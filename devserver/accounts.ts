/*
 * Keeps the accounts and sessions of the development server in memory, in two maps that callers
 * pass to every function needing them. Signing in takes two steps: `accountFor` finds or creates
 * the account, then `openSession` issues a token for it. A session refers to the account object
 * itself, so a change to the account shows in all its sessions at once. `cardOf` and `userOf`
 * build what is sent out from that object on each call.
 */
import { randomBytes, randomInt, randomUUID } from "node:crypto";
import type { Appearance } from "../src/domain/appearance";
import type { CurrentUser, PlayerCard } from "../src/domain/people";
import type { SettingsValues } from "../src/domain/settingsTypes";
import { nowSeconds } from "./clock";
import { type Belongings, newBelongings } from "./economy/belongings";
import { wornNow } from "./economy/looks";
import { faceOf } from "./faces";
import { markOf, newStanding, type Standing } from "./season/standing";

/** All accounts and their open sessions. */
export interface Accounts {
  /**
   * Generated ids are lower case, and `playerBy` lowers what it is given, so an id with capitals
   * stored here would never be found by it.
   */
  byPublicId: Map<string, Account>;
  /** Keyed by bearer token. */
  sessions: Map<string, Session>;
}

export interface Account {
  id: number;
  publicId: string;
  username: string;
  usernameGenerated: boolean;
  name: string | null;
  nameChosen: boolean;
  phone: string | null;
  email: string | null;
  /** E-mail address of the linked Google account. */
  google: string | null;
  avatar: string;
  avatarUrl: string | null;
  /**
   * The stored choice. `cardOf` passes it through `wornNow` with the current time, so others may
   * see something else.
   */
  appearance: Appearance | null;
  alliance: { tag: string } | null;
  settings: SettingsValues;
  /** Played by this server (see `regulars/`). */
  automatic: boolean;
  facts: ProfileFacts;
  standing: Standing;
  belongings: Belongings;
  /** Epoch seconds. */
  createdAt: number;
  online: boolean;
  /** Epoch seconds. */
  lastSeen: number | null;
}

/** Optional profile fields; null means not filled in. */
export interface ProfileFacts {
  bio: string | null;
  province: string | null;
  favoriteGame: string | null;
  gender: string | null;
  birthYear: number | null;
}

export interface Session {
  id: string;
  token: string;
  /**
   * The same object as in `byPublicId`, not a copy; `sessionsOf` depends on that.
   */
  account: Account;
  device: Device;
  /** Epoch seconds. */
  createdAt: number;
  lastUsedAt: number;
  /** Ids of its live connections. */
  sockets: Set<string>;
}

export interface Device {
  platform: string;
  label: string;
}

/**
 * Each value is also the name of an `Account` field, which `findAccount` reads and `accountFor`
 * fills in. Renaming one requires renaming the other.
 */
export type SignInMethod = "phone" | "email" | "google";

export function createAccounts(): Accounts {
  return { byPublicId: new Map(), sessions: new Map() };
}

/** Returns the account with this phone number or address, creating it if there is none. */
export function accountFor(accounts: Accounts, method: SignInMethod, contact: string): Account {
  const known = findAccount(accounts, method, contact);
  // The method becomes the field name: "email" creates an account from `{ email: contact }`, with
  // the defaults for the rest.
  return known ?? addAccount(accounts, { [method]: contact });
}

/**
 * Fields in `known` replace the defaults because they are spread last. Leave a field out instead
 * of passing undefined, which would overwrite its default too. The numeric id is the map's size
 * plus one, so it stays unique only while accounts are never removed.
 */
export function addAccount(accounts: Accounts, known: Partial<Account>): Account {
  // Drawn before the object is built, because the default avatar is derived from it as well.
  const publicId = known.publicId ?? freshPublicId(accounts);
  const account: Account = {
    id: accounts.byPublicId.size + 1,
    publicId,
    username: `player${randomInt(100_000, 1_000_000)}`,
    usernameGenerated: true,
    name: null,
    nameChosen: false,
    phone: null,
    email: null,
    google: null,
    avatar: faceOf(publicId),
    avatarUrl: null,
    appearance: null,
    alliance: null,
    settings: {},
    automatic: false,
    facts: { bio: null, province: null, favoriteGame: null, gender: null, birthYear: null },
    standing: newStanding(),
    belongings: newBelongings(),
    createdAt: nowSeconds(),
    online: false,
    lastSeen: null,
    ...known,
  };
  accounts.byPublicId.set(account.publicId, account);
  return account;
}

export function findAccount(
  accounts: Accounts,
  method: SignInMethod,
  contact: string,
): Account | undefined {
  // Compares exactly, so the contact must be written the same way as when it was stored. Scans all
  // accounts, and the oldest match wins.
  return [...accounts.byPublicId.values()].find((account) => account[method] === contact);
}

/** Accepts ids in upper and lower case, because people type them. */
export function playerBy(accounts: Accounts, publicId: string | null | undefined) {
  return accounts.byPublicId.get(publicId?.toLowerCase() ?? "");
}

export function openSession(accounts: Accounts, account: Account, device: Device): Session {
  const session: Session = {
    id: randomUUID(),
    // Clients store the number to recognise a session without storing its secret twice.
    token: `${randomInt(1_000_000_000)}|${randomBytes(32).toString("hex")}`,
    account,
    device,
    createdAt: nowSeconds(),
    lastUsedAt: nowSeconds(),
    sockets: new Set(),
  };
  // The key must equal the session's own token, since that is what requests are looked up by.
  accounts.sessions.set(session.token, session);
  return session;
}

export function sessionsOf(accounts: Accounts, account: Account): Session[] {
  // Compares by identity, so a copy of an account would have no sessions.
  return [...accounts.sessions.values()].filter((session) => session.account === account);
}

/** The public data of a player. */
export function cardOf(account: Account): PlayerCard {
  return {
    publicId: account.publicId,
    username: account.username,
    name: account.name ?? account.username,
    avatar: account.avatar,
    avatarUrl: account.avatarUrl,
    appearance: wornNow(account.appearance, nowSeconds()),
    allianceTag: account.alliance?.tag ?? null,
    isBot: false,
    online: account.online,
    lastSeen: account.lastSeen,
    ...markOf(account.standing),
  };
}

/** The player's own data. */
export function userOf(account: Account): CurrentUser & { usernameGenerated: boolean } {
  // Takes the public card without the three fields that the player's own data doesn't carry. The
  // fields below must follow the spread to replace the card's: with no name set, the card shows
  // the username, while the player gets an empty name.
  const { isBot, online, lastSeen, ...card } = cardOf(account);
  return {
    ...card,
    id: account.id,
    name: account.name ?? "",
    nameChosen: account.nameChosen,
    usernameGenerated: account.usernameGenerated,
    phone: account.phone,
    phoneVerified: account.phone !== null,
    email: account.email,
    emailVerified: account.email !== null,
    googleLinked: account.google !== null,
    credentialAdditionsEnabled: true,
  };
}

const PUBLIC_ID_LENGTH = 6;
/** Without characters that are easily confused when read aloud. */
const PUBLIC_ID_CHARACTERS = "abcdefghjkmnpqrstuvwxyz23456789";

/**
 * Draws again until the id is free. Six places with 31 possible characters give about 887 million
 * ids, so a repeat is rare.
 */
function freshPublicId(accounts: Accounts): string {
  // The upper bound of `randomInt` is exclusive, so the index runs from 0 to 30 and never past the
  // end.
  const draw = () => PUBLIC_ID_CHARACTERS[randomInt(PUBLIC_ID_CHARACTERS.length)];
  const id = Array.from({ length: PUBLIC_ID_LENGTH }, draw).join("");
  return accounts.byPublicId.has(id) ? freshPublicId(accounts) : id;
}
