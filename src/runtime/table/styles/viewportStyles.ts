/** The controls over a board that fills its stage, for a game's `extraCss`. */
export const VIEWPORT_STYLES = `
.qeb-viewport-controls {
  position: absolute;
  inset-inline: 0;
  bottom: 0;
  z-index: 4;
  display: flex;
  justify-content: space-between;
  gap: .75rem;
  padding: .75rem;
  direction: ltr;
  pointer-events: none;
  user-select: none;
  -webkit-user-select: none;
}
.qeb-viewport-controls[hidden] { display: none; }
.qeb-game .qeb-viewport-controls button { pointer-events: auto; touch-action: none; }
.qeb-viewport-controls button:is([aria-pressed], [data-action="steer"]) {
  min-width: var(--qeb-control-size, 56px);
  min-height: var(--qeb-control-size, 56px);
  border: 1px solid rgb(246 248 255 / .16);
  border-radius: 1.1rem;
  background: color-mix(in srgb, var(--qeb-panel) 82%, transparent);
  color: var(--qeb-text-hi);
}
.qeb-viewport-controls button[aria-pressed="true"] {
  border-color: var(--qeb-action-edge);
  background: var(--qeb-action);
  color: var(--qeb-action-text);
}
.qeb-viewport-keyboard {
  position: absolute;
  width: 1px;
  height: 1px;
  overflow: hidden;
  clip-path: inset(50%);
  white-space: nowrap;
}
.qeb-viewport-notice { color: var(--qeb-danger); font-size: .85rem; text-align: center; }
`;
