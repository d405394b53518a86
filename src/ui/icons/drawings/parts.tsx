/** Shapes shared by several icons. */

export const envelope = (
  <>
    <rect x="2.8" y="5" width="18.4" height="14" rx="3.3" />
    <path d="m3.7 7.6 6.6 4.7a3 3 0 0 0 3.4 0l6.6-4.7" />
  </>
);

/** Leaves the lower right corner free for a symbol. */
export const envelopeWithRoom = (
  <path d="M21.2 10V8.3A3.3 3.3 0 0 0 17.9 5H6.1a3.3 3.3 0 0 0-3.3 3.3v7.4A3.3 3.3 0 0 0 6.1 19h5.7M3.7 7.6l6.6 4.7a3 3 0 0 0 3.4 0l6.6-4.7" />
);

/** Leaves the lower right corner free for a symbol. */
export const frameWithRoom = (
  <>
    <path d="M20.5 11V7.5a4 4 0 0 0-4-4h-9a4 4 0 0 0-4 4v9a4 4 0 0 0 4 4H11" />
    <circle cx="11.5" cy="11" r="3" />
  </>
);

/** Leaves the right side free for a symbol. */
export const leftPerson = (
  <>
    <circle cx="9" cy="8" r="3.7" />
    <path d="M2.5 19.8a6.5 6.5 0 0 1 13 0" />
  </>
);

export const shield = (
  <path d="M11.2 3.3a2.4 2.4 0 0 1 1.6 0l5.2 1.8a2.2 2.2 0 0 1 1.5 2.1v4c0 4.6-2.9 7.9-6.7 9.5a2 2 0 0 1-1.6 0c-3.8-1.6-6.7-4.9-6.7-9.5v-4A2.2 2.2 0 0 1 6 5.1Z" />
);

export const speaker = (
  <path d="M11.8 5.8v12.4a.8.8 0 0 1-1.3.6L6.7 15.5H4.8A1.8 1.8 0 0 1 3 13.7v-3.4a1.8 1.8 0 0 1 1.8-1.8h1.9l3.8-3.3a.8.8 0 0 1 1.3.6Z" />
);

export const tray = <path d="M4 16.3v1.2a3 3 0 0 0 3 3h10a3 3 0 0 0 3-3v-1.2" />;
