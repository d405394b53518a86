import type { IconName } from "../icons/iconRegistry";
import type { ArtworkKey } from "./artworkTable";

type ArtworkForIcon = { readonly [Name in IconName]?: ArtworkKey };

/** The picture of a toast that was pushed with an icon alone. */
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

/** The picture of a notice: of what it is about, else of what happened. */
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

/** The product itself doesn't call this: it is part of what other modules may rely on. */
export function noticeArtworkKey(icon: IconName): ArtworkKey | undefined {
  return noticeArtworkForIcon[icon];
}

/** The picture over a list with nothing in it. */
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
