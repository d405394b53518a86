import { PLAYING_CARD_CSS } from "../../cards/styles";

export const STYLES = `${PLAYING_CARD_CSS}
.qeb-game .hokm-rebuilt-frame { container: hokm / size; border-radius: 1.1rem; background: #2c0c18; }
.qeb-stage--platform .qeb-board.hokm-rebuilt-frame { flex: 1 1 0; width: 100%; height: auto; max-width: max(44rem, 125cqh); max-height: 130cqw; aspect-ratio: auto; }
.qeb-game .qeb-board.hokm-rebuilt-frame > canvas { position: absolute; inset: 0; height: 100% !important; opacity: 0; }
.hokm-surface {
  --pad: 3px; --cell: calc((100cqw - 2 * var(--pad)) / 7 - .1px); --row: clamp(44px, 22cqh, min(var(--cell) * 158 / 112, 96px));
  position: absolute; inset: 0; z-index: 1; display: grid; padding: var(--pad); grid-template: minmax(0, 1fr) auto calc(2 * var(--row) + 2px) / minmax(0, 1fr);
  background: radial-gradient(ellipse at 50% 30%, #8f2b40, #611a30 55%, #3a0f20);
}
.hokm-surface[data-spectating="true"] { grid-template-rows: minmax(0, 1fr) auto; }
.hokm-surface > [hidden] { display: none; }
.hokm-surface > * { min-width: 0; margin: 0; }
.hokm-public-stage { position: relative; min-height: 0; container: felt / size; }

.hokm-trick { --w: min(100cqh * .6 * 112 / 158, 17cqw, max(104px, 8vw)); position: absolute; inset: 0; margin: 0; padding: 0; list-style: none; }
.hokm-trick-slot { position: absolute; width: var(--w); translate: -50% -50%; transition: left .28s, top .28s, scale .28s, opacity .28s; transition-timing-function: cubic-bezier(.5, 0, .8, .4); }
.hokm-trick-slot[data-position="0"] { left: 59%; top: 68%; }
.hokm-trick-slot[data-position="1"] { left: calc(50% - var(--w) * 1.75); top: 65%; }
.hokm-trick-slot[data-position="2"] { left: 41%; top: 60%; }
.hokm-trick-slot[data-position="3"] { left: calc(50% + var(--w) * 1.75); top: 65%; }
.hokm-trick[data-collect] > li { scale: .5; opacity: 0; }
.hokm-trick[data-collect="0"] > li { left: 50%; top: 110%; }
.hokm-trick[data-collect="1"] > li { left: 0%; top: 50%; }
.hokm-trick[data-collect="2"] > li { left: 50%; top: 0%; }
.hokm-trick[data-collect="3"] > li { left: 100%; top: 50%; }
.hokm-trick-slot[data-winner="true"] { z-index: 1; animation: hokm-take .32s var(--qeb-ease-settle) both; }
.hokm-trick-slot[data-winner="false"] { animation: hokm-lose .32s both; }
.hokm-trick-slot[data-winner="true"]::before {
  content: "♛"; position: absolute; bottom: 3px; left: 50%; z-index: 1; padding: 0 6px; border-radius: 999px; background: var(--qeb-brass);
  color: #17202e; font-size: 12px; line-height: 17px; translate: -50% 0; animation: hokm-fade .32s both; animation-delay: inherit;
}
@keyframes hokm-take { to { scale: 1.1; filter: drop-shadow(0 0 6px var(--qeb-brass)); } }
@keyframes hokm-lose { to { filter: saturate(.5) brightness(.6); } }
@keyframes hokm-fade { from { opacity: 0; } }

.hokm-rack { --tilt: 0deg; position: absolute; z-index: 1; display: flex; align-items: center; gap: 4px; translate: -50% -50%; }
.hokm-rack[data-position="0"] { left: 50%; bottom: -8px; }
.hokm-rack[data-position="1"] { left: 4px; top: 60%; flex-direction: column; translate: 0 -50%; }
.hokm-rack[data-position="2"] { left: 50%; top: 11px; }
.hokm-rack[data-position="3"] { right: 4px; top: 60%; flex-direction: column; translate: 0 -50%; }
.hokm-rack-backs { display: flex; }
.hokm-rack-backs > span { width: 14px; border-width: 1px; border-radius: 2px; }
.hokm-rack-backs > span + span { margin-left: -11px; }
.hokm-rack-count {
  min-width: 20px; padding: 0 5px; border: 1.5px solid var(--seat-color); border-radius: 999px; background: rgb(8 16 26 / .8);
  color: var(--qeb-text-hi); font-size: 12px; font-weight: 700; line-height: 17px; text-align: center;
}
.hokm-rack[data-active="true"] > .hokm-rack-count { background: var(--seat-color); box-shadow: 0 0 0 3px color-mix(in srgb, var(--seat-color) 35%, transparent); }

.hokm-trump { position: absolute; top: 2px; left: 4px; display: flex; align-items: center; gap: 5px; direction: ltr; }
.hokm-trump-seal {
  display: grid; place-items: center; width: 30px; height: 30px; border-radius: 50%; border: 2px solid var(--qeb-brass); background: linear-gradient(160deg, #fffdf8, var(--qeb-tile-ivory));
  color: var(--ds-game-card-ink); font: 700 19px/1 system-ui, sans-serif; box-shadow: 0 2px 5px rgb(2 3 7 / .45);
}
.hokm-trump[data-red="true"] > .hokm-trump-seal { color: var(--ds-game-card-red); }
.hokm-trump-label { max-width: calc(50cqw - 76px); color: var(--qeb-text-hi); font-size: 11px; font-weight: 700; line-height: 1.2; }
.hokm-trump[data-state="choosing"] > .hokm-trump-seal { animation: qeb-pulse 1.6s ease-in-out 4; }
.hokm-trump[data-stamp] > .hokm-trump-seal { animation: hokm-stamp .52s var(--qeb-ease-settle); }
@keyframes hokm-stamp { from { scale: 2.4; opacity: 0; rotate: -20deg; } }

.hokm-tally { position: absolute; top: 3px; right: 4px; display: grid; gap: 3px; }
.hokm-tally-row { display: flex; align-items: center; justify-content: flex-end; gap: 3px; }
.hokm-tally-name { margin-right: 3px; color: var(--qeb-text-hi); font-size: 11px; font-weight: 700; line-height: 13px; direction: rtl; white-space: nowrap; }
.hokm-pip { width: 7px; height: 7px; border: 1px solid color-mix(in srgb, var(--team-color) 70%, #fff); border-radius: 50%; }
.hokm-pip[data-won] { background: color-mix(in srgb, var(--team-color) 70%, #fff); }
.hokm-pip[data-fresh] { animation: hokm-pop .42s var(--qeb-ease-settle); }
@keyframes hokm-pop { from { scale: 2.6; } }

.hokm-hand-heading { display: flex; justify-content: center; gap: 2px 10px; height: 19px; overflow: hidden; color: var(--qeb-text-mid); font-size: 12px; line-height: 19px; white-space: nowrap; }
.hokm-hand-heading > span { overflow: hidden; min-width: 0; text-overflow: ellipsis; }
.hokm-hand-title { flex: none; margin: 0; color: var(--qeb-text-hi); font-size: inherit; }
.hokm-hand-title:empty { display: none; }
.hokm-hand-heading[data-actionable="true"] { color: var(--qeb-action); }
.hokm-trick-reason { color: var(--qeb-brass); font-weight: 700; }
.hokm-hand-zone:not([hidden]) { display: flex; flex-wrap: wrap; align-content: center; justify-content: center; gap: 2px 0; direction: ltr; transition: filter var(--qeb-fast); }
.hokm-hand-zone[data-waiting] { filter: brightness(.92); }
.qeb-game button.hokm-hand-card {
  width: calc(100% / 7 - .1px); min-width: 0; height: calc(50% - 1px); aspect-ratio: auto; border-width: 1px;
  transition: transform var(--qeb-fast) var(--qeb-ease-out);
}
.hokm-hand-card > svg { height: auto; }
.hokm-hand-zone[data-rows="1"] > button.hokm-hand-card { --room: calc(2 * var(--row)); flex: 1 1 0; max-width: min((100cqw - 2 * var(--pad)) / 5 - .1px, var(--room) * 112 / 158, 92px); height: auto; max-height: var(--room); aspect-ratio: 112 / 158; }
.hokm-hand-card[data-trump] { border-top: 3px solid var(--qeb-brass); }
.hokm-hand-card[data-blocked] { filter: brightness(.5) saturate(.7); }
.hokm-hand-card[data-blocked]::after {
  --stroke: transparent 42%, #fff 42% 58%, transparent 58%;
  content: ""; position: absolute; inset: auto auto 4px 4px; width: 1.125rem; height: 1.125rem; border-radius: 50%;
  background: linear-gradient(45deg, var(--stroke)) center / 45% 45% no-repeat, linear-gradient(-45deg, var(--stroke)) center / 45% 45% no-repeat, #0d1122;
}
.hokm-hand-card[data-forced] { box-shadow: 0 0 0 2px var(--qeb-action); }
.qeb-game button.hokm-hand-card[aria-pressed="true"] { z-index: 1; outline: 3px solid var(--qeb-brass); outline-offset: -1px; transform: translateY(-5px); }
.qeb-game button.hokm-hand-card[data-sent] { transform: translateY(-10px); }
.hokm-flight { position: absolute; inset: 0; z-index: 2; pointer-events: none; }

.qeb-game .qeb-hud:has(> .hokm-command-deck) { width: 100%; padding: .4rem .5rem .5rem; }
.hokm-command-deck { display: grid; gap: 4px; min-width: 0; }
.qeb-game .hokm-command-deck [hidden] { display: none; }
.hokm-summary { display: flex; justify-content: space-between; color: var(--qeb-text-lo); font-size: 12px; line-height: 16px; }
.hokm-scoreMeta { color: var(--qeb-text-hi); font-weight: 700; }
.hokm-commandLine, .hokm-commitRow { display: flex; align-items: center; gap: 8px; min-height: 44px; }
.hokm-commandState { flex: 1; min-width: 0; color: var(--qeb-text-mid); font-size: 14px; }
.hokm-commandState::before { display: inline-block; margin-inline-end: 8px; color: var(--qeb-text-lo); }
.hokm-command-deck[data-mode="waiting"] .hokm-commandState::before { content: "◆"; content: "◆" / ""; }
.hokm-command-deck[data-mode="finished"] .hokm-commandState::before { content: "✓"; content: "✓" / ""; color: var(--qeb-action); }
.hokm-command-deck:is([data-mode="pending"], [data-mode="resolving"]) .hokm-commandState::before {
  content: ""; width: 12px; height: 12px; border: 2px solid; border-inline-end-color: transparent; border-radius: 50%; vertical-align: -1px; animation: hokm-spin .9s linear infinite;
}
@keyframes hokm-spin { to { rotate: 1turn; } }
.qeb-game .hokm-commandLine > [data-action="last-trick"] { flex: none; padding-inline: 12px; font-size: 13px; }
.hokm-selection { display: grid; flex: 1; grid-template-columns: auto 1fr; align-items: center; gap: 0 8px; min-width: 0; line-height: 1.3; }
.hokm-selectionMark { grid-row: span 2; color: var(--qeb-text-hi); font: 700 26px/1 system-ui, sans-serif; }
.hokm-selectionMark[data-red="true"] { color: #ff8494; }
.hokm-selection > small { color: var(--qeb-text-lo); font-size: 11px; }
.hokm-selectionName { overflow: hidden; font-size: 14px; font-weight: 700; text-overflow: ellipsis; white-space: nowrap; }
.qeb-game .hokm-commitRow > [data-action="clear-card"] { flex: none; min-width: 44px; padding: 0; font-size: 20px; }
.hokm-trumpPicker { display: grid; grid-template-columns: repeat(4, minmax(0, 1fr)); gap: 6px; direction: ltr; }
.hokm-trump-btn {
  position: relative; display: grid; justify-items: center; min-height: 52px; padding: 3px 0; border: 1px solid var(--qeb-brass); border-radius: 12px;
  background: linear-gradient(160deg, #fffdf8, var(--qeb-tile-ivory)); color: var(--ds-game-card-ink); font-size: 12px; font-weight: 700; line-height: 1.2;
  transition: transform var(--qeb-fast) var(--qeb-ease-out);
}
.hokm-trump-btn:active { transform: translateY(2px) scale(.97); }
.hokm-trump-glyph { font: 700 25px/1.1 system-ui, sans-serif; }
.hokm-trump-glyph[data-red="true"] { color: var(--ds-game-card-red); }
.hokm-trump-count { position: absolute; top: 4px; right: 5px; min-width: 18px; border-radius: 999px; background: var(--ds-game-card-back); color: #fff; font-size: 11px; line-height: 18px; }
.hokm-trump-count:empty { display: none; }

.hokm-last-trick-list { display: grid; grid-template-columns: repeat(4, minmax(0, 1fr)); gap: 8px; margin: 0; padding: 0; list-style: none; text-align: center; }
.hokm-last-trick-list bdi { display: block; overflow: hidden; font-size: .8rem; text-overflow: ellipsis; white-space: nowrap; }
.hokm-last-trick-list [data-winner="true"] bdi::before { content: "♛ "; color: var(--qeb-brass); }
.hokm-last-card { width: 52px; margin: 4px auto; }
.hokm-last-trick-list [data-winner="true"] > .hokm-last-card { outline: 3px solid var(--qeb-brass); }

/* On wide tables, all cards are in one row and fully visible. */
@container hokm (min-width: 40rem) {
  .hokm-surface { --row: clamp(48px, 11cqh, 100px); }
  .hokm-hand-zone[data-rows] > button.hokm-hand-card { --room: calc(2 * var(--row)); flex: 1 1 0; max-width: min((100cqw - 2 * var(--pad)) / 5 - .1px, var(--room) * 112 / 158); height: auto; max-height: var(--room); aspect-ratio: 112 / 158; }
}
@container felt (min-height: 190px) {
  .hokm-trick { --w: min(100cqh * .42 * 112 / 158, 19cqw, max(104px, 8vw)); }
  .hokm-trick-slot[data-position="0"] { left: 50%; top: 76%; }
  .hokm-trick-slot[data-position="1"] { left: calc(50% - var(--w) * 1.3); top: 55%; }
  .hokm-trick-slot[data-position="2"] { left: 50%; top: 35%; }
  .hokm-trick-slot[data-position="3"] { left: calc(50% + var(--w) * 1.3); top: 55%; }
}
@container felt (max-height: 108px) {
  .hokm-rack-backs { display: none; }
  .hokm-rack[data-position="2"] { visibility: hidden; }
  .hokm-trick { --w: min(100cqh * .86 * 112 / 158, 15cqw); }
  .hokm-trick-slot { top: 50% !important; }
  .hokm-trick-slot[data-position="0"] { left: calc(50% + var(--w) * .55); }
  .hokm-trick-slot[data-position="2"] { left: calc(50% - var(--w) * .55); }
  .hokm-trick-slot[data-position="1"] { left: calc(50% - var(--w) * 1.65); }
  .hokm-trick-slot[data-position="3"] { left: calc(50% + var(--w) * 1.65); }
  .hokm-pip, .hokm-trump-label { display: none; }
}
@container hokm (max-height: 226px) {
  .hokm-hand-heading { position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%); }
  .hokm-surface { grid-template-rows: minmax(0, 1fr) calc(2 * var(--row) + 2px); }
  .hokm-surface[data-spectating="true"] { grid-template-rows: minmax(0, 1fr); }
}
@media (max-height: 620px) {
  .hokm-command-deck { grid-template-columns: auto minmax(0, 1fr); align-items: center; gap: 10px; }
  .hokm-summary { flex-direction: column; font-size: 11px; }
  .hokm-command-deck:is([data-mode="confirm"], [data-mode="choose-trump"]) > .hokm-summary { display: none; }
  .hokm-commitRow, .hokm-trumpPicker { grid-column: 1 / 3; }
  .hokm-trump-btn { min-height: 44px; padding: 0; }
  .hokm-trump-glyph { font-size: 20px; }
}
`;
