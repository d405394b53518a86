/*
 * Holds drawings for friends, messages and moderation, on the same 24 by 24 grid as the other
 * icons. Many are a shared shape from `parts` plus a small symbol, so a change to such a shape
 * alters several icons at once.
 */
import { envelope, envelopeWithRoom, leftPerson, shield } from "./parts";

/**
 * A symbol must stay in the space its shape leaves free. `leftPerson` ends at 15.5, so the plus of
 * `addFriend` runs from 16 to 22. `mail` has no symbol and uses the full `envelope`; the variants
 * with one need `envelopeWithRoom`.
 */
export const socialIcons = {
  pin: (
    <path d="M8.5 3.5h7M9.7 3.5v5.4l-3.5 3.9a1.1 1.1 0 0 0 .8 1.9h10a1.1 1.1 0 0 0 .8-1.9l-3.5-3.9V3.5M12 14.7v6" />
  ),
  addFriend: (
    <>
      {leftPerson}
      <path d="M19 7.5v6M16 10.5h6" />
    </>
  ),
  removeFriend: (
    <>
      {leftPerson}
      <path d="M16 10.5h6" />
    </>
  ),
  acceptFriend: (
    <>
      {leftPerson}
      <path d="m15.8 10.8 2.2 2.3 4-4.7" />
    </>
  ),
  block: (
    <>
      <circle cx="12" cy="12" r="9" />
      <path d="m5.7 5.7 12.6 12.6" />
    </>
  ),
  bell: (
    <path d="M6 10.2a6 6 0 0 1 12 0c0 3.5.9 5 2 6a.9.9 0 0 1-.6 1.5H4.6A.9.9 0 0 1 4 16.2c1.1-1 2-2.5 2-6ZM12 4.2v-1M9.8 20.6a2.6 2.6 0 0 0 4.4 0" />
  ),
  share: (
    <>
      <circle cx="17.5" cy="5.7" r="2.7" />
      <circle cx="6" cy="12" r="2.7" />
      <circle cx="17.5" cy="18.3" r="2.7" />
      <path d="m8.4 10.7 6.7-3.7M8.4 13.3l6.7 3.7" />
    </>
  ),
  crownHost: (
    <path d="M3.7 8.2c-.2-1 .9-1.6 1.6-.9l2.5 2.5L11 5.2a1.2 1.2 0 0 1 2 0l3.2 4.6 2.5-2.5c.7-.7 1.8-.1 1.6.9l-1.7 8.8a2 2 0 0 1-2 1.7H7.4a2 2 0 0 1-2-1.7Z" />
  ),
  mail: envelope,
  mailPlus: (
    <>
      {envelopeWithRoom}
      <path d="M18.5 14.5v6M15.5 17.5h6" />
    </>
  ),
  mailQuestion: (
    <>
      {envelopeWithRoom}
      <path d="M16.4 15.4a2.1 2.1 0 1 1 3.2 1.8c-.8.5-1.1.8-1.1 1.4M18.5 21.6h.01" />
    </>
  ),
  shieldPlus: (
    <>
      {shield}
      <path d="M12 9v6M9 12h6" />
    </>
  ),
  shieldMinus: (
    <>
      {shield}
      <path d="M9 12h6" />
    </>
  ),
  emoji: (
    <>
      <circle cx="12" cy="12" r="9" />
      <path d="M8 14a4.7 4.7 0 0 0 8 0M9 9.5h.01M15 9.5h.01" />
    </>
  ),
} as const;
