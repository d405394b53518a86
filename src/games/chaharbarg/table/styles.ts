import { PLAYING_CARD_CSS } from "../../cards/styles";

/**
 * Cards fill their row. The table's cards use two rows if that makes them larger; on low screens
 * they stay in one row that scrolls, so that the suits remain visible.
 */
export const STYLES = `${PLAYING_CARD_CSS}
.qeb-game .chahar-table { container: chahar / size; border-radius: 1.1rem; background: var(--qeb-surface); }
.qeb-stage--platform .qeb-board.chahar-table { flex: 1 1 0; width: 100%; height: auto; max-width: max(44rem, 125cqh); max-height: 132cqw; aspect-ratio: auto; }
.qeb-game .qeb-board.chahar-table > canvas { position: absolute; inset: 0; height: 100% !important; }
.chahar-surface {
  --gap: 8px; --ratio: calc(112 / 158);
  position: absolute; inset: 0; z-index: 1; display: grid; gap: var(--gap); padding: var(--gap); pointer-events: none;
  grid-template: auto auto minmax(0, 1fr) auto min(39cqh, 36cqw, max(196px, 13vw)) / minmax(0, 1fr);
  background: radial-gradient(ellipse at 50% 46%, color-mix(in srgb, var(--qeb-action) 21%, transparent), transparent 68%);
}
.chahar-surface > * { min-width: 0; min-height: 0; margin: 0; }
.chahar-scores { display: grid; grid-template-columns: 1fr 1fr; gap: var(--gap); }
.chahar-table [data-team="0"], .qeb-game .chahar-breakdown-team[data-team="0"] { --side: var(--ds-info, #5fb0ef); }
.chahar-table [data-team="1"], .qeb-game .chahar-breakdown-team[data-team="1"] { --side: var(--ds-danger, #f7677a); }
.chahar-score {
  display: grid; grid-template-columns: auto minmax(0, 1fr); align-items: baseline; align-content: center; gap: 0 8px; min-height: 44px; padding: 4px 12px;
  border: 1px solid color-mix(in srgb, var(--side) 45%, transparent); border-radius: 14px; pointer-events: auto; text-align: start;
  background: linear-gradient(160deg, color-mix(in srgb, var(--side) 24%, var(--qeb-panel)), var(--qeb-panel-inner)); color: var(--qeb-text-hi);
}
.chahar-score > [aria-hidden] { overflow: hidden; white-space: nowrap; }
.chahar-score-name { color: var(--side); font-size: 13px; font-weight: 700; }
.chahar-score-captured { color: var(--qeb-text-mid); font-size: 12px; text-align: end; }
.chahar-score-value { font-size: clamp(20px, 6cqw, 30px); font-weight: 700; line-height: 1.15; }
.chahar-score-round { font-size: 12px; font-weight: 700; text-align: end; }
.chahar-meta { display: flex; flex-flow: row wrap; justify-content: space-between; gap: 0 12px; color: var(--qeb-text-lo); font-size: 12px; white-space: nowrap; }
.chahar-heading { color: var(--qeb-text-mid); font-size: 13px; font-weight: 700; text-align: center; }
.chahar-heading, .chahar-hand { position: relative; }
.chahar-heading::before, .chahar-hand::before { position: absolute; inset: calc(var(--gap) / -2) calc(var(--gap) * -1) auto; border-top: 1.5px solid rgb(215 185 120 / .5); content: ""; }
.chahar-heading + .chahar-hand::before { display: none; }
.chahar-ground, .chahar-hand { container-type: size; display: flex; flex-wrap: wrap; align-content: safe center; justify-content: safe center; gap: var(--gap); direction: ltr; pointer-events: auto; }
.chahar-ground { overflow: auto; scrollbar-width: none; }
.chahar-ground > .qeb-playing-card {
  flex: none;
  --one-row: calc((100cqw - (var(--columns) - 1) * var(--gap)) / var(--columns) - .1px);
  --two-rows: min((100cqw - (var(--split) - 1) * var(--gap)) / var(--split) - .1px, (100cqh - var(--gap)) / 2 * var(--ratio));
  width: min(max(124px, 9vw), 100cqh * var(--ratio), max(var(--one-row), var(--two-rows)));
}
.chahar-hand { align-content: start; flex-wrap: nowrap; align-items: start; }
.chahar-hand > .qeb-playing-card { --width: min(max(124px, 9vw), (100cqh - 16px) * var(--ratio), (100cqw - 3 * var(--gap)) / 4); flex: none; width: var(--width); overflow: visible; }
.chahar-note { align-self: center; margin: 0; color: var(--qeb-text-lo); font-size: 14px; }
.chahar-note:empty { display: none; }
.chahar-ground > [data-legal="false"] { filter: brightness(.55); }
.chahar-ground > [data-legal="true"] { border-color: var(--ds-info, #5fb0ef); box-shadow: 0 0 0 2px var(--ds-info, #5fb0ef), 0 2px 5px rgb(2 3 7 / .45); }
.chahar-ground > [data-new] { animation: qeb-card-in var(--qeb-base) var(--qeb-ease-out); }
@keyframes qeb-card-in { from { opacity: 0; translate: 0 -12px; scale: .94; } }
.chahar-hand > [data-takes] { --chip: var(--ds-info, #5fb0ef); --chip-ink: #0b1626; border-color: var(--chip); }
.chahar-hand > [data-takes="sur"], .chahar-hand > [data-takes="cancel"] { --chip: var(--qeb-brass); }
.chahar-hand > [data-takes]::after {
  content: attr(data-chip); position: absolute; bottom: 0; left: 50%; min-width: 2.2em; padding: 0 .5em; border-radius: 999px;
  background: var(--chip); box-shadow: 0 0 0 2px var(--qeb-surface); color: var(--chip-ink);
  font-size: clamp(10px, .18 * var(--width), 15px); font-weight: 700; line-height: 1.6; text-align: center; transform: translate(-50%, 50%); white-space: nowrap;
}
.chahar-hand > [data-takes="cancel"]::after { background: var(--qeb-panel); box-shadow: inset 0 0 0 1.5px var(--chip), 0 0 0 2px var(--qeb-surface); color: var(--chip); }
.chahar-flying { position: absolute; z-index: 3; pointer-events: none; }
.chahar-capturing { z-index: 4; margin: 10px 0 0 10px; }
.qeb-game .qeb-hud:has(> .chahar-controls) { width: 100%; padding: .5rem; }
.qeb-game .qeb-hud:has(> .chahar-controls[data-idle]) { visibility: hidden; }
.qeb-game .qeb-hud:has(> .chahar-controls[hidden]) { display: none; }
.chahar-controls { display: flex; gap: .5rem; min-height: 44px; }
.qeb-game .chahar-controls[hidden], .qeb-game .chahar-controls > [hidden] { display: none; }
.chahar-controls > button { min-width: 44px; }
.qeb-game .chahar-controls > .chahar-confirm { flex: 2; }
.qeb-game .qeb-sheet-copy { white-space: pre-line; line-height: 1.9; }
.chahar-breakdown h4, .chahar-breakdown h5 { margin: .5rem 0 .25rem; }
.chahar-breakdown h5 { color: var(--side); }
.chahar-breakdown dl { display: grid; grid-template-columns: minmax(0, 1fr) auto; gap: .15rem 1rem; margin: 0; font-size: .9rem; }
.chahar-breakdown dd { margin: 0; font-weight: 700; }
.chahar-breakdown dl > :nth-last-child(-n + 2) { padding-top: .2rem; border-top: 1px solid rgb(246 248 255 / .14); font-weight: 700; }

@container chahar (min-width: 560px) and (min-height: 239px) {
  .chahar-surface { --gap: 12px; grid-template: auto minmax(0, 1fr) auto min(39cqh, 36cqw, max(196px, 13vw)) / minmax(0, 1fr) auto minmax(0, 1fr); }
  .chahar-scores { display: contents; }
  .chahar-score { grid-area: 1 / 1; }
  .chahar-score[data-team="1"] { grid-column: 3; }
  .chahar-meta { grid-area: 1 / 2; flex-flow: column; align-items: center; justify-content: center; }
  .chahar-surface > :not(.chahar-scores, .chahar-meta) { grid-column: 1 / 4; }
}
@container chahar (max-width: 359px) {
  .chahar-surface { --gap: 6px; }
}
@container chahar (max-height: 375px) {
  .chahar-surface { grid-template-rows: auto auto minmax(0, 1fr) minmax(0, 1fr); }
  .chahar-heading { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
  .chahar-heading + .chahar-hand::before { display: block; }
}
@container chahar (min-width: 560px) and (min-height: 239px) and (max-height: 375px) {
  .chahar-surface { grid-template-rows: auto minmax(0, 1fr) minmax(0, 1fr); }
}
@container chahar (max-height: 340px) {
  .chahar-ground { --gap: 4px; flex-wrap: nowrap; align-items: center; }
  .chahar-ground > .qeb-playing-card { width: max(44px, min(100cqh * var(--ratio), var(--one-row))); }
}
@container chahar (max-height: 295px) {
  .chahar-surface { --gap: 4px; }
}
@container chahar (max-height: 238px) {
  .chahar-surface { grid-template: repeat(6, minmax(0, 1fr)) / 92px minmax(0, 1fr); }
  .chahar-scores { display: contents; }
  .chahar-score { grid-area: 1 / 1 / 3 / 2; min-height: 0; padding: 0 8px; border-radius: 10px; }
  .chahar-score[data-team="1"] { grid-row: 5 / 7; }
  .chahar-score-captured { display: none; }
  .chahar-score-value { font-size: 18px; text-align: end; }
  .chahar-score-round { grid-column: 1 / 3; font-size: 11px; text-align: start; }
  .chahar-meta { grid-area: 3 / 1 / 5 / 2; flex-flow: column; align-items: center; justify-content: center; font-size: 10px; line-height: 1.4; }
  .chahar-ground { grid-area: 1 / 2 / 4 / 3; }
  .chahar-hand { grid-area: 4 / 2 / 7 / 3; }
}
`;
