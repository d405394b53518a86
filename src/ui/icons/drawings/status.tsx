/*
 * Holds line drawings as React elements, keyed by icon name and drawn in a box of 24 units.
 * iconRegistry.ts spreads the object into its registry, so a key added here also becomes an
 * IconName and appears in ICON_NAMES. It is spread after the action icons and before the
 * directional ones, so a key shared with those groups takes the later drawing.
 */
import { speaker } from "./parts";

/**
 * Shapes carry no colour or stroke width of their own and rely on the element around them. The
 * centre of `broadcast` is the exception: it fills itself with currentColor and turns its stroke
 * off. Segments such as `h.01` are almost without length and show as dots only when the stroke has
 * round caps. Outlines are centred on 12: the phone spans 6 to 18 across and 2.8 to 21.2 down.
 * `online` and `offline` share their outer arc and dot, so change both together.
 */
export const statusIcons = {
  location: (
    <>
      <path d="M12 21c4.7-4.4 7.2-7.7 7.2-11a7.2 7.2 0 1 0-14.4 0c0 3.3 2.5 6.6 7.2 11Z" />
      <circle cx="12" cy="10" r="2.7" />
    </>
  ),
  phone: (
    <>
      <rect x="6" y="2.8" width="12" height="18.4" rx="3.3" />
      <path d="M11 17.5h2" />
    </>
  ),
  desktop: (
    <>
      <rect x="2.8" y="4" width="18.4" height="12.5" rx="3.3" />
      <path d="M12 16.5v4M8 20.5h8" />
    </>
  ),
  payment: (
    <>
      <rect x="2.8" y="5" width="18.4" height="14" rx="3.3" />
      <path d="M2.8 10h18.4M6.8 15h3" />
    </>
  ),
  language: (
    <>
      <circle cx="12" cy="12" r="9" />
      <ellipse cx="12" cy="12" rx="4" ry="9" />
      <path d="M3 12h18" />
    </>
  ),
  palette: (
    <path d="M12 3c5 0 9 3.5 9 8a3.7 3.7 0 0 1-3.7 3.7h-1.8a2 2 0 0 0-1.6 3.2c1 1.3.1 3.1-1.9 3.1a9 9 0 0 1 0-18ZM7.5 12.3h.01M9.5 8h.01M14.5 7.5h.01" />
  ),
  volume: (
    <>
      {speaker}
      <path d="M15.3 9.3a4 4 0 0 1 0 5.4M18.3 6.5a8 8 0 0 1 0 11" />
    </>
  ),
  volumeOff: (
    <>
      {speaker}
      <path d="m16 9.6 4.8 4.8M20.8 9.6 16 14.4" />
    </>
  ),
  info: (
    <>
      <circle cx="12" cy="12" r="9" />
      <path d="M12 11.3v5M12 7.7h.01" />
    </>
  ),
  warning: (
    <path d="M10 4.5a2.3 2.3 0 0 1 4 0l7 12.3a2.3 2.3 0 0 1-2 3.5H5a2.3 2.3 0 0 1-2-3.5ZM12 9.5v4M12 16.8h.01" />
  ),
  error: (
    <>
      <circle cx="12" cy="12" r="9" />
      <path d="m9 9 6 6M15 9l-6 6" />
    </>
  ),
  success: (
    <>
      <circle cx="12" cy="12" r="9" />
      <path d="m8 12.4 2.8 2.8L16 9.3" />
    </>
  ),
  lock: (
    <>
      <rect x="4.5" y="10.5" width="15" height="10" rx="3.2" />
      <path d="M7.8 10.5V7.7a4.2 4.2 0 0 1 8.4 0v2.8M12 14.6v1.8" />
    </>
  ),
  offline: (
    <path d="M2.8 9.3a13 13 0 0 1 18.4 0M6.3 13.3a8 8 0 0 1 6.1-2.3M12 18.3h.01M16.3 14.2l4.7 4.7M21 14.2l-4.7 4.7" />
  ),
  broadcast: (
    <>
      <circle cx="12" cy="12" r="2" fill="currentColor" stroke="none" />
      <path d="M8 8a5.7 5.7 0 0 0 0 8M16 8a5.7 5.7 0 0 1 0 8M5.4 5.2a9.7 9.7 0 0 0 0 13.6M18.6 5.2a9.7 9.7 0 0 1 0 13.6" />
    </>
  ),
  eye: (
    <>
      <path d="M2.7 12.8a1.7 1.7 0 0 1 0-1.6C4.7 7.5 8.1 5.3 12 5.3s7.3 2.2 9.3 5.9a1.7 1.7 0 0 1 0 1.6c-2 3.7-5.4 5.9-9.3 5.9s-7.3-2.2-9.3-5.9Z" />
      <circle cx="12" cy="12" r="2.9" />
    </>
  ),
  bellOff: (
    <path d="M4 4l16 16M8.6 5.2A6 6 0 0 1 18 10.2c0 1.4.1 2.5.4 3.4M14.5 17.7H4.6a.9.9 0 0 1-.6-1.5c1.1-1 2-2.5 2-6M9.8 20.6a2.6 2.6 0 0 0 4.4 0" />
  ),
  online: <path d="M2.8 9.3a13 13 0 0 1 18.4 0M6.3 13.3a8 8 0 0 1 11.4 0M12 18.3h.01" />,
} as const;
