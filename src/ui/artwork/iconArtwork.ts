/*
 * Chooses a larger picture for an icon, with one table each for toasts, notices and empty lists.
 * The tables yield artwork keys, not URLs, so a key still has to be looked up in the artwork
 * table. The notice table includes all toast entries, but the one for empty lists stands alone,
 * since the same icon can mean something else there: `timer` gives `toastTurn` in a toast and
 * `games` in an empty list.
 */
import type { IconName } from "../icons/iconRegistry";
import type { ArtworkKey } from "./artworkTable";

/**
 * Each entry is optional, so a lookup can give undefined and callers need a fallback. Both sides
 * are checked: an unknown icon name or artwork key doesn't compile. Several icons may share a
 * picture, as `check` and `checkAll` do.
 */
type ArtworkForIcon = { readonly [Name in IconName]?: ArtworkKey };

/** Pictures for toasts that were given only an icon. */
export const toastArtworkForIcon: ArtworkForIcon = {
  acceptFriend: "toastAcceptFriend",
  addFriend: "toastAddFriend",
  block: "toastBlocked",
  camera: "toastCamera",
  check: "toastCheck",
  checkAll: "toastCheck",
  copy: "toastCopy",
  download: "toastDownload",
  emoji: "toastEmoji",
  flag: "toastFlag",
  send: "toastFlight",
  frameAdd: "toastFrameAdd",
  frameRemove: "toastFrameRemove",
  leave: "toastLeave",
  signOut: "toastLeave",
  lock: "toastLock",
  mailCheck: "toastMailCheck",
  mailDismiss: "toastMailDismiss",
  mailPlus: "toastMailPlus",
  mailQuestion: "toastMailQuestion",
  board: "toastMove",
  offline: "toastNetwork",
  payment: "toastPayment",
  play: "toastPlay",
  removeFriend: "toastRemoveFriend",
  refresh: "toastRestore",
  replay: "toastRestore",
  save: "toastSave",
  share: "toastShare",
  shieldMinus: "toastShieldMinus",
  shieldPlus: "toastShieldPlus",
  signIn: "toastSignIn",
  trash: "toastTrash",
  timer: "toastTurn",
  unlock: "toastUnlock",
};

/** Pictures for notices, by subject or event. */
export const noticeArtworkForIcon: ArtworkForIcon = {
  shop: "shop",
  missions: "missions",
  calendar: "events",
  bell: "notifications",
  settings: "settings",
  desktop: "devices",
  palette: "customize",
  alliance: "alliance",
  language: "language",
  volume: "audio",
  party: "party",
  profile: "account",
  sparkles: "inventory",
  friends: "friends",
  crownHost: "tierLegend",
  games: "navDice",
  info: "support",
  megaphone: "news",
  ...toastArtworkForIcon,
};

/** Unused in the application, but part of the kit's public interface. */
export function noticeArtworkKey(icon: IconName): ArtworkKey | undefined {
  // Covers toast icons too, because that table is spread into this one: `lock` gives `toastLock`.
  // An icon found in neither, such as `search`, gives undefined.
  return noticeArtworkForIcon[icon];
}

/** Pictures for empty lists. */
export const emptyArtworkForIcon: ArtworkForIcon = {
  chat: "chat",
  friends: "friends",
  addFriend: "friends",
  mail: "invitation",
  mailQuestion: "invitation",
  bellOff: "notifications",
  alliance: "alliance",
  search: "search",
  games: "games",
  board: "games",
  timer: "games",
  medal: "honors",
  trophy: "honors",
  calendar: "events",
  bag: "inventory",
  gem: "inventory",
  shop: "shop",
  missions: "missions",
  offline: "connection",
  block: "emptyBlocked",
  desktop: "devices",
  flag: "homeDamavand",
};
