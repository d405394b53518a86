/** Drawn for left-to-right text; mirrored for right-to-left. */
export const directionalIcons = {
  next: <path d="m9 5.5 6.5 6.5L9 18.5" />,
  prev: <path d="M15 5.5 8.5 12l6.5 6.5" />,
  arrowNext: <path d="M4.5 12h15M13.3 5.8l6.2 6.2-6.2 6.2" />,
  arrowPrev: <path d="M19.5 12h-15M10.7 5.8 4.5 12l6.2 6.2" />,
  send: (
    <path d="M19.3 3.6 4 9a1.3 1.3 0 0 0-.1 2.4l6.2 2.5 2.5 6.2a1.3 1.3 0 0 0 2.4-.1l5.4-15.3a.9.9 0 0 0-1.1-1.1ZM10.3 13.7l4-4" />
  ),
  reply: <path d="M9 5.5 3.5 11 9 16.5M3.5 11H14a6.5 6.5 0 0 1 6.5 6.5v1" />,
  signOut: (
    <path d="M10 3.5H7A3.5 3.5 0 0 0 3.5 7v10A3.5 3.5 0 0 0 7 20.5h3M9.3 12h11.2M15.8 7.3l4.7 4.7-4.7 4.7" />
  ),
} as const;
