import pictures from "virtual:pictures/kit/nav/+screen/events+toast/play+toast/copy";

/**
 * Pictures for navigation and table buttons. `null` means that the line icon is used on purpose.
 */
export const navPictures = {
  home: pictures["nav/home"],
  dice: pictures["nav/dice"],
  chat: pictures["nav/chat"],
  alliance: pictures["nav/alliance"],
  trophy: pictures["nav/trophy"],
  arrowPrev: pictures["nav/table-back"],
  settings: pictures["nav/table-settings"],
  tableChat: pictures["nav/table-chat"],
  emoji: pictures["nav/table-reaction"],
  info: pictures["nav/table-guide"],
  volume: pictures["nav/table-sound"],
  volumeOff: pictures["nav/table-mute"],
  more: pictures["nav/table-more"],
  play: pictures["toast/play"],
  calendar: pictures["screen/events"],
  copy: pictures["toast/copy"],
  pause: null,
} as const;

export type NavIconName = keyof typeof navPictures;
