import { PLAYING_CARD_CSS } from "../../cards/styles";

/** Four rows: the other hands, the piles, the effect of the last card, and the viewer's hand. */
export const STYLES = `${PLAYING_CARD_CSS}
.qeb-game .haft-table { container: haft / size; border-radius: 1.1rem; background: var(--qeb-panel); }
.qeb-stage--platform .qeb-board.haft-table { flex: 1 1 0; width: 100%; height: auto; max-width: max(44rem, 125cqh); max-height: 132cqw; aspect-ratio: auto; }
.qeb-game .qeb-board.haft-table > canvas { position: absolute; inset: 0; height: 100% !important; }
/* Not inherited, because a change would restyle every card. */
@property --seats { syntax: "*"; inherits: false; }
@property --effect { syntax: "*"; inherits: false; }
@property --hand { syntax: "*"; inherits: false; }
.haft-surface {
  --seats: clamp(26px, 11cqh, 56px); --effect: clamp(17px, 6cqh, 26px); --hand: max(78px, 41cqh);
  position: absolute; inset: 0; z-index: 1; display: grid; padding-top: 5px; pointer-events: none;
  grid-template: var(--seats) minmax(0, 1fr) minmax(var(--effect), auto) var(--hand) / minmax(0, 1fr);
  background: radial-gradient(ellipse at 40% 30%, rgb(146 84 222 / .5), rgb(92 44 160 / .26) 60%, rgb(52 22 100 / .2));
}
.haft-surface[data-extended] { --hand: max(122px, 45cqh); }
.haft-surface[data-crowded] { --hand: max(122px, 54cqh); --seats: clamp(20px, 9cqh, 44px); }
.haft-surface[data-watching] { --hand: 16cqh; }
.haft-surface > * { min-width: 0; min-height: 0; margin: 0; }
.haft-surface [hidden] { display: none; }

.haft-seats { display: flex; grid-area: 1 / 1; align-items: center; justify-content: space-evenly; }
.haft-flow { color: var(--qeb-text-lo); font-size: 15px; }
.haft-fan { position: relative; display: flex; align-items: center; gap: 14px; height: 100%; padding: 2px 10px 2px 12px; border: 1.5px solid transparent; border-radius: 14px; }
.haft-fan[data-active="true"] { border-color: var(--seat); background: color-mix(in srgb, var(--seat) 24%, transparent); }
.haft-fan[data-owes="true"] { border-color: var(--qeb-danger); background: color-mix(in srgb, var(--qeb-danger) 24%, transparent); }
.haft-fan[data-skipped="true"] > :not(.haft-badge) { opacity: .62; }
.haft-fan-cards { position: relative; height: min(32px, 100cqh * .09); aspect-ratio: 112 / 158; }
.haft-mini { position: absolute; inset: 0; border-width: 1px; border-radius: 4px; transform-origin: 50% 120%; rotate: calc(var(--i) * 7deg - var(--spread)); }
.haft-fan-text { display: grid; line-height: 1.25; }
.qeb-stage--platform .haft-fan-text { display: none; }
.haft-fan-name { overflow: hidden; max-width: 5.5em; color: var(--qeb-text-mid); font-size: 11px; text-overflow: ellipsis; white-space: nowrap; }
.haft-fan-count { font-size: 15px; font-weight: 700; }
.haft-badge { position: absolute; top: -2px; right: -4px; z-index: 1; padding: 0 7px; border-radius: 999px; background: var(--qeb-panel-inner); box-shadow: 0 0 0 1.5px var(--qeb-text-lo); font-size: 11px; font-weight: 700; line-height: 18px; white-space: nowrap; animation: haft-bump .3s var(--qeb-ease-settle); }
.haft-badge[data-kind="gain"] { background: var(--qeb-danger); box-shadow: none; color: #2a0a12; direction: ltr; }
.haft-badge[data-kind="again"] { background: var(--qeb-action); box-shadow: none; color: var(--qeb-action-text); }
@keyframes haft-bump { from { scale: .4; opacity: 0; } }

.haft-public { container: centre / size; display: grid; grid-area: 2 / 1; grid-template-columns: repeat(3, minmax(0, 1fr)); align-items: center; margin-inline: 6px; direction: ltr; }
.haft-pile { --card: min(27cqw, (100cqh - 28px) * 112 / 158, max(112px, 8.5vw)); position: relative; display: grid; justify-items: center; gap: 4px; padding: 0; border: 0; background: none; color: inherit; font: inherit; }
.haft-pile .haft-card { display: block; width: var(--card); }
.haft-caption, .haft-next, .haft-suit-name { unicode-bidi: plaintext; }
.haft-caption { color: var(--qeb-text-lo); font-size: 12px; line-height: 18px; white-space: nowrap; }
.haft-stock { min-width: 44px; min-height: 44px; pointer-events: auto; }
.haft-stock > .haft-card { box-shadow: 2px 2px 0 -1px var(--qeb-tile-edge), 4px 4px 0 -2px var(--qeb-tile-edge), 0 6px 10px rgb(2 3 7 / .5); }
.haft-stock > .haft-card[data-fresh] { animation: haft-shuffle .52s; }
@keyframes haft-shuffle { 25% { rotate: -9deg; } 50% { rotate: 8deg; } 75% { rotate: -5deg; } }
.haft-stock[data-empty="true"] > .haft-card { opacity: .3; }
.haft-stock:not(:disabled) > .haft-card { outline: 3px solid var(--qeb-action); outline-offset: 2px; }
.haft-stock:not(:disabled) > .haft-caption { color: var(--qeb-action); font-weight: 700; }
.haft-stock:not(:disabled):active > .haft-card { scale: .97; }
.haft-cards { position: relative; width: var(--card); aspect-ratio: 112 / 158; }
.haft-cards > .haft-card { position: absolute; inset: 0; transition: rotate .3s var(--qeb-ease-out), translate .3s var(--qeb-ease-out), filter .3s; }
.haft-cards > .haft-card:not([data-top]) { filter: brightness(.6); }
.haft-penalty { position: absolute; top: -6px; right: calc(50% - var(--card) / 2 - 12px); min-width: 34px; border-radius: 999px; background: var(--qeb-danger); box-shadow: 0 0 0 3px var(--qeb-panel); color: #2a0a12; font-size: 17px; font-weight: 800; line-height: 28px; text-align: center; direction: ltr; }
.haft-penalty[data-fresh] { animation: haft-bump .34s .2s var(--qeb-ease-settle) backwards; }
.haft-state { --disc: clamp(28px, 34cqh, 52px); display: grid; justify-items: center; gap: min(8px, 4cqh); }
.haft-suit { display: grid; justify-items: center; font-size: 13px; font-weight: 700; line-height: 1.3; }
.haft-suit > .haft-suit-glyph { width: var(--disc); border-radius: 50%; background: linear-gradient(160deg, #fffdf8, var(--qeb-tile-ivory)); box-shadow: 0 0 0 2px var(--qeb-brass), 0 4px 8px rgb(2 3 7 / .4); color: var(--ds-game-card-ink); font: 700 calc(var(--disc) * .66)/var(--disc) system-ui, sans-serif; text-align: center; }
.haft-suit[data-red="true"] > .haft-suit-glyph { color: var(--ds-game-card-red); }
.haft-suit[data-jack="true"] > .haft-suit-glyph { box-shadow: 0 0 0 4px var(--qeb-action), 0 4px 8px rgb(2 3 7 / .4); }
.haft-suit-name { padding-top: 4px; }
.haft-suit[data-fresh] > .haft-suit-glyph { animation: haft-flip .5s var(--qeb-ease-out); }
@keyframes haft-flip { from { transform: rotateY(180deg); } }
.haft-dir { display: grid; justify-items: center; max-width: 100%; color: var(--qeb-text-lo); font-size: 12px; line-height: 1.3; }
.haft-glyph { font-size: 20px; line-height: 1; }
.haft-glyph[data-fresh] { animation: haft-turn .6s var(--qeb-ease-out); }
.haft-dir[data-direction="-1"] > .haft-glyph[data-fresh] { animation-name: haft-turn-back; }
@keyframes haft-turn { from { rotate: -360deg; } }
@keyframes haft-turn-back { from { rotate: 360deg; } }
.haft-next { overflow: hidden; max-width: 100%; text-overflow: ellipsis; white-space: nowrap; }
@container centre (max-height: 132px) {
  .haft-pile { --card: min(27cqw, (100cqh - 8px) * 112 / 158); }
  .haft-pile > .haft-caption { display: none; }
  .haft-stock > .haft-caption { position: absolute; bottom: 5px; display: block; padding: 0 6px; border-radius: 999px; background: var(--qeb-panel-inner); font-size: 11px; line-height: 16px; }
  .haft-suit { grid-auto-flow: column; align-items: center; gap: 6px; }
  .haft-suit-name { padding: 0; }
  .haft-glyph { font-size: 16px; }
}
@container centre (max-height: 132px) and (max-width: 330px) {
  .haft-suit-name { display: none; }
}
@container centre (max-height: 76px) {
  .haft-glyph { display: none; }
}

.haft-effect { grid-area: 3 / 1; align-self: center; padding-inline: 6px; color: var(--qeb-text-mid); font-size: 13px; font-weight: 700; line-height: 1.25; text-align: center; text-wrap: balance; }
.haft-effect[data-fresh] { animation: haft-effect-in .28s var(--qeb-ease-out); }
.haft-effect[data-fresh][data-motion="skip"] { animation: haft-hop .42s var(--qeb-ease-out); }
.haft-effect[data-fresh][data-motion="again"] { animation: haft-pulse .56s var(--qeb-ease-out); }
.haft-effect[data-fresh][data-motion="charge"] { animation: haft-tighten .36s var(--qeb-ease-out); }
@keyframes haft-effect-in { from { opacity: 0; translate: 0 6px; } }
@keyframes haft-hop { from { opacity: 0; translate: 0 4px; } 45% { translate: 0 -7px; } }
@keyframes haft-pulse { from { opacity: 0; } 25%, 75% { opacity: 1; scale: 1.07; } 50% { scale: 1; } }
@keyframes haft-tighten { from { opacity: 0; word-spacing: .7em; } }

.haft-hand {
  display: grid; grid-area: 4 / 1; grid-template-columns: repeat(14, 21px); grid-auto-rows: 60px; column-gap: 2px;
  align-content: safe center; justify-content: center; overflow: hidden auto; padding: 5px 2px 3px; direction: ltr; pointer-events: auto; scrollbar-width: none;
}
.haft-hand > .haft-card { grid-column-end: span 2; width: 100%; min-width: 44px; height: fit-content; align-self: start; }
.haft-hand > .haft-card[aria-disabled="true"] { filter: none; }
.haft-hand[data-turn="true"] > .haft-card[aria-disabled="true"] { filter: brightness(.55); }
.haft-hand > .haft-card[data-new]::after { content: ""; position: absolute; top: 5px; right: 5px; width: 8px; height: 8px; border-radius: 50%; background: var(--qeb-action-edge); }
.haft-hand[data-more="true"] { -webkit-mask: linear-gradient(#000 82%, transparent); mask: linear-gradient(#000 82%, transparent); }
.haft-empty { grid-column: 1 / -1; place-self: center; margin: 0; white-space: nowrap; color: var(--qeb-text-lo); font-size: 14px; text-align: center; }
.haft-empty:empty { display: none; }

.haft-chooser { z-index: 2; display: grid; grid-area: 2 / 1 / 4 / 2; align-content: center; gap: 10px; padding: 8px; border-radius: 16px; background: linear-gradient(160deg, var(--qeb-panel), var(--qeb-panel-inner)); box-shadow: 0 0 0 1.5px var(--qeb-brass), 0 8px 20px rgb(2 3 7 / .5); pointer-events: auto; }
.haft-chooser-title { margin: 0; font-size: 14px; font-weight: 700; text-align: center; }
.haft-choices { display: grid; grid-auto-columns: minmax(0, 1fr); grid-auto-flow: column; gap: 8px; }
.haft-choice { display: grid; justify-items: center; align-content: center; min-height: 64px; padding: 4px; border: 2px solid transparent; border-radius: 14px; background: linear-gradient(160deg, #fffdf8, var(--qeb-tile-ivory)); color: var(--ds-game-card-ink); font-size: 13px; font-weight: 700; line-height: 1.3; transition: translate var(--qeb-fast) var(--qeb-ease-out); }
.haft-choices[data-kind="suit"] { direction: ltr; }
.haft-choice > .haft-suit-glyph { font: 700 30px/1.1 system-ui, sans-serif; }
.haft-choice[data-red="true"] > .haft-suit-glyph { color: var(--ds-game-card-red); }
.haft-choice[data-player] { border-color: var(--seat); background: color-mix(in srgb, var(--seat) 30%, var(--qeb-panel)); color: var(--qeb-text-hi); }
.haft-choice > bdi { overflow: hidden; max-width: 100%; text-overflow: ellipsis; white-space: nowrap; }
.haft-choice[aria-pressed="true"] { translate: 0 -3px; box-shadow: 0 0 0 3px var(--qeb-action); }
.haft-flights { position: absolute; inset: 0; z-index: 3; pointer-events: none; }

.qeb-game .qeb-hud:has(> .haft-controls) { width: 100%; padding: .5rem; }
.qeb-game .qeb-hud:has(> .haft-controls[data-idle]) { visibility: hidden; }
.qeb-game .qeb-sheet-copy { white-space: pre-line; line-height: 1.9; }
.haft-controls { display: flex; gap: .5rem; min-height: 44px; }
.qeb-game .haft-controls [hidden] { display: none; }
.haft-options, .haft-primary { display: flex; flex: 1 1 0; gap: .5rem; min-width: 0; }
.haft-primary { flex: 0 0 38%; min-width: 6rem; }
.haft-options[hidden] + .haft-primary { flex: 1; }
.haft-controls .qeb-btn { padding-inline: .4rem; font-size: 14px; }
.haft-controls [data-action="catch_last_card"] { background: color-mix(in srgb, var(--qeb-danger) 24%, transparent); box-shadow: inset 0 0 0 1.5px var(--qeb-danger); }
.haft-controls [data-action="last-card"]:not([hidden]) ~ [data-action="clear"] { flex: 0 1 30%; }
.haft-controls [data-action="last-card"][aria-pressed="true"] { box-shadow: inset 0 0 0 2px var(--qeb-action); color: var(--qeb-action); }
.haft-hint { flex: 1; align-self: center; margin: 0; color: var(--qeb-text-mid); font-size: 14px; text-align: center; }

@container haft (max-height: 245px) {
  .haft-surface { --seats: 0px; --effect: 16px; --hand: 76px; padding-top: 3px; }
  .haft-surface:is([data-extended], [data-crowded]) { --hand: 118px; --seats: 0px; }
  /* Not display: none, because cards fly from its position. */
  .haft-seats { visibility: hidden; }
  .haft-chooser { grid-row: 1 / 4; gap: 4px; padding: 4px; border-radius: 12px; }
  .haft-choice { min-height: 44px; font-size: 12px; line-height: 1.1; }
  .haft-choice > .haft-suit-glyph { font-size: 24px; }
}
@container haft (max-height: 215px) {
  .haft-surface:is([data-extended], [data-crowded]) { --effect: 0px; }
  .haft-surface:is([data-extended], [data-crowded]) > .haft-effect { display: none; }
  .haft-surface:is([data-extended], [data-crowded]) > .haft-chooser > .haft-chooser-title { display: none; }
}
`;
