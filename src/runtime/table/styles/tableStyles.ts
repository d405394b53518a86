/*
 * Builds the table's CSS as one string while the module loads, so design tokens are read once and
 * later changes to them don't reach it. The parts are joined in cascade order: base rules, board
 * rules, then rules that depend on motion settings or screen shape. Between selectors of equal
 * specificity the later part wins, so moving a part can change the look.
 */
import { GAME_COLORS, GAME_FONT_FAMILY, seatColors, TABLE_RADII } from "../../tokens";
import { BOARD_STYLES } from "./boardStyles";

/**
 * Seat numbers start at zero: the first entry of `seatColors()` becomes `--qeb-seat-0`. `:where`
 * gives the button reset no specificity, so a single class such as `.qeb-btn` can still set its
 * own font weight.
 */
const SCOPE = `
.qeb-game {
  --qeb-frame-shadow: ${GAME_COLORS.frameShadow};
  --qeb-frame-outer: ${GAME_COLORS.frameOuter};
  --qeb-frame-inner: ${GAME_COLORS.frameInner};
  --qeb-brass: ${GAME_COLORS.brass};
  --qeb-surface: ${GAME_COLORS.surface};
  --qeb-panel: ${GAME_COLORS.panel};
  --qeb-panel-inner: ${GAME_COLORS.panelInner};
  --qeb-text-hi: ${GAME_COLORS.textHi};
  --qeb-text-mid: ${GAME_COLORS.textMid};
  --qeb-text-lo: ${GAME_COLORS.textLo};
  --qeb-danger: ${GAME_COLORS.danger};
  --qeb-action: ${GAME_COLORS.action};
  --qeb-action-edge: ${GAME_COLORS.actionEdge};
  --qeb-action-text: ${GAME_COLORS.actionText};
  --qeb-r-card: ${TABLE_RADII.card};
  --qeb-r-hud: ${TABLE_RADII.hud};
  --qeb-r-nav: ${TABLE_RADII.nav};
  --qeb-r-board: ${TABLE_RADII.board};
${seatColors()
  .map((color, seat) => `  --qeb-seat-${seat}: ${color};`)
  .join("\n")}
  position: relative;
  color: var(--qeb-text-hi);
  font-family: ${GAME_FONT_FAMILY};
}
.qeb-game, .qeb-game * { box-sizing: border-box; }
:where(.qeb-game button) {
  font: inherit;
  touch-action: manipulation;
  -webkit-tap-highlight-color: transparent;
}
.qeb-game button:focus-visible { outline: 3px solid var(--qeb-brass); outline-offset: 2px; }
.qeb-host--platform { display: flex; flex-direction: column; height: 100%; min-height: 0; }
.qeb-stage {
  position: relative;
  display: flex;
  flex-direction: column;
  gap: .5rem;
  width: 100%;
  max-width: 680px;
  margin-inline: auto;
}
.qeb-stage--platform {
  flex: 1;
  align-items: center;
  justify-content: center;
  max-width: none;
  min-height: 0;
  container-type: size;
}

/* The places of what opens over the board; its look comes with the first of it. */
.qeb-toast {
  display: flex;
  justify-content: center;
  min-height: 1.5rem;
  color: var(--qeb-danger);
  text-align: center;
}
.qeb-stage--platform .qeb-toast {
  position: absolute;
  inset-inline: 0;
  top: .5rem;
  z-index: 6;
  min-height: 0;
  padding-inline: .75rem;
  pointer-events: none;
}
.qeb-stage--platform .qeb-toast:empty { display: none; }
.qeb-fx { position: absolute; inset: 0; z-index: 5; pointer-events: none; }
.qeb-results, .qeb-banner { display: none; }
`;

/**
 * `!important` lets this beat more specific animation rules. Without an animation or transition,
 * no `animationend` or `transitionend` fires either.
 */
const STILL = "{ animation: none !important; transition: none !important; }";

/**
 * Motion stops for the system setting or for `data-reduced-motion="true"` on an ancestor of
 * `.qeb-game`. A media query and a selector can't share one rule, hence the repeated list.
 */
const CONDITIONS = `
@media (prefers-reduced-motion: reduce) {
  .qeb-game, .qeb-game *, .qeb-game *::before, .qeb-game *::after ${STILL}
}
[data-reduced-motion="true"] .qeb-game,
[data-reduced-motion="true"] .qeb-game *,
[data-reduced-motion="true"] .qeb-game *::before,
[data-reduced-motion="true"] .qeb-game *::after ${STILL}
@media (orientation: landscape) and (max-height: 600px) {
  .qeb-host, .qeb-stage--platform { height: 100%; justify-content: center; }
}
`;

/** The look of every table. A table carries it in its own root, so it ends with the table. */
export const TABLE_STYLE_SHEET = [SCOPE, BOARD_STYLES, CONDITIONS].join("");
