import { artworkSrc, artworkTable } from "./artworkTable";

/** The pictures of navigation and table buttons; null where the line icon is meant to stay. */
export const navPictures = {
  home: artworkTable.navHome,
  dice: artworkTable.navDice,
  chat: artworkSrc("nav/chat"),
  alliance: artworkSrc("nav/alliance"),
  trophy: artworkTable.navTrophy,
  arrowPrev: artworkSrc("nav/table-back"),
  settings: artworkSrc("nav/table-settings"),
  tableChat: artworkSrc("nav/table-chat"),
  emoji: artworkSrc("nav/table-reaction"),
  info: artworkSrc("nav/table-guide"),
  volume: artworkSrc("nav/table-sound"),
  volumeOff: artworkSrc("nav/table-mute"),
  more: artworkSrc("nav/table-more"),
  play: artworkTable.toastPlay,
  calendar: artworkTable.events,
  copy: artworkTable.toastCopy,
  pause: null,
} as const;

export type NavIconName = keyof typeof navPictures;
