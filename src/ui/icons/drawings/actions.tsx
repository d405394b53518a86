/*
 * Holds drawings for buttons and commands, made for the 24 by 24 `viewBox` of `Icon`. Each entry
 * is the content of an svg, not an svg itself, so size, label and mirroring are left to `Icon`.
 * Drawings set no stroke or fill and take both from the element around them. At size `lg` one unit
 * is one pixel; at `sm` it is two thirds of a pixel, so finer details blur.
 */
import { envelopeWithRoom, frameWithRoom, tray } from "./parts";

/**
 * The elements are created once and reused wherever the icon appears, so they must not contain
 * ids, which would then repeat in the page. Related icons share coordinates so that swapping them
 * doesn't shift the picture: `minus` is the horizontal line of `plus`, from 5 to 19 at height 12.
 * The symbols of `frameAdd` and `frameRemove` stay between 15 and 21 in both directions, the
 * corner that `frameWithRoom` leaves free.
 */
export const actionIcons = {
  save: (
    <path d="M6.5 3.5h8.3a3 3 0 0 1 2.1.9l2.7 2.7a3 3 0 0 1 .9 2.1v8.3a3 3 0 0 1-3 3h-11a3 3 0 0 1-3-3v-11a3 3 0 0 1 3-3ZM7.8 20.5v-5.3a1.2 1.2 0 0 1 1.2-1.2h6a1.2 1.2 0 0 1 1.2 1.2v5.3M8.3 3.7v4h5" />
  ),
  unlock: (
    <>
      <rect x="4.5" y="10.5" width="15" height="10" rx="3.2" />
      <path d="M7.8 10.5V7.4a4.2 4.2 0 0 1 8-1.9M12 14.6v1.8" />
    </>
  ),
  download: (
    <>
      {tray}
      <path d="M12 3.5v11.5M7.3 10.5l4.7 4.7 4.7-4.7" />
    </>
  ),
  frameAdd: (
    <>
      {frameWithRoom}
      <path d="M18 15v6M15 18h6" />
    </>
  ),
  frameRemove: (
    <>
      {frameWithRoom}
      <path d="M15 18h6" />
    </>
  ),
  mailCheck: (
    <>
      {envelopeWithRoom}
      <path d="m15.3 17.8 2.2 2.3 4-4.7" />
    </>
  ),
  mailDismiss: (
    <>
      {envelopeWithRoom}
      <path d="m16 15.3 4.7 4.7M20.7 15.3 16 20" />
    </>
  ),
  plus: <path d="M12 5v14M5 12h14" />,
  minus: <path d="M5 12h14" />,
  close: <path d="m6 6 12 12M18 6 6 18" />,
  check: <path d="m4.5 12.7 5 5L19.5 7" />,
  filter: <path d="M4 6.5h16M7 12h10M10 17.5h4" />,
  search: (
    <>
      <circle cx="10.7" cy="10.7" r="7.2" />
      <path d="m16 16 4.8 4.8" />
    </>
  ),
  edit: <path d="M4.7 15.8 15.8 4.7a2.5 2.5 0 0 1 3.5 3.5L8.2 19.3 3.7 20.3ZM13.5 7l3.5 3.5" />,
  trash: (
    <path d="M4 6.5h16M8.8 6.3V5.5a2 2 0 0 1 2-2h2.4a2 2 0 0 1 2 2v.8M6 6.5l.8 11.2a3 3 0 0 0 3 2.8h4.4a3 3 0 0 0 3-2.8L18 6.5M10 11v5M14 11v5" />
  ),
  upload: (
    <>
      {tray}
      <path d="M12 15V3.8M7.3 8.3 12 3.6l4.7 4.7" />
    </>
  ),
  refresh: (
    <path d="M3.8 4v4.6h4.6M4.1 8.6a8.7 8.7 0 0 1 16.5 2.2M20.2 20v-4.6h-4.6M19.9 15.4a8.7 8.7 0 0 1-16.5-2.2" />
  ),
  more: <path d="M4.9 11.7h.6v.6h-.6ZM11.7 11.7h.6v.6h-.6ZM18.5 11.7h.6v.6h-.6Z" />,
  copy: (
    <>
      <rect x="8.5" y="8.5" width="12" height="12" rx="3.2" />
      <path d="M15.5 8.3V6.7a3.2 3.2 0 0 0-3.2-3.2H6.7a3.2 3.2 0 0 0-3.2 3.2v5.6a3.2 3.2 0 0 0 3.2 3.2h1.6" />
    </>
  ),
  expand: <path d="m5.5 9 6.5 6.5L18.5 9" />,
  fullscreen: <path d="M9 4.5H4.5V9M15 4.5h4.5V9M9 19.5H4.5V15M15 19.5h4.5V15" />,
  chevronUp: <path d="m5.5 15 6.5-6.5 6.5 6.5" />,
  camera: (
    <>
      <path d="m8.3 6.3 1-1.6a2 2 0 0 1 1.7-.9h2a2 2 0 0 1 1.7.9l1 1.6h2a3.3 3.3 0 0 1 3.3 3.3v7.1a3.3 3.3 0 0 1-3.3 3.3H6.3A3.3 3.3 0 0 1 3 16.7V9.6a3.3 3.3 0 0 1 3.3-3.3Z" />
      <circle cx="12" cy="13" r="3.6" />
    </>
  ),
  checkAll: <path d="m2.5 12.7 4.3 4.3L15 8M12.3 16.7l.4.3L21.5 8" />,
  calendar: (
    <>
      <rect x="3.5" y="5" width="17" height="15.5" rx="3.5" />
      <path d="M3.5 10.3h17M8 3v4M16 3v4M15.8 15.5h.01" />
    </>
  ),
  megaphone: (
    <path d="M18.5 4.7v11.6a1.2 1.2 0 0 1-1.7 1.1L11 14.7H6.7A3.7 3.7 0 0 1 3 11v-1a3.7 3.7 0 0 1 3.7-3.7H11l5.8-2.7a1.2 1.2 0 0 1 1.7 1.1ZM7 14.7v4a1.9 1.9 0 0 0 3.8 0v-4M21.3 9.3v2.4" />
  ),
  leave: <path d="M5.5 20.5v-14a3 3 0 0 1 3-3h7a3 3 0 0 1 3 3v14M2.8 20.5h18.4M14.5 12.3h.01" />,
  signIn: (
    <path d="M13.5 3.5h3.5A3.5 3.5 0 0 1 20.5 7v10a3.5 3.5 0 0 1-3.5 3.5h-3.5M3.5 12h11.3M10.3 7.3 15 12l-4.7 4.7" />
  ),
} as const;
