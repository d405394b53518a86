/**
 * Styles the die button that fills the dock; the table hands the rules to the shell as `extraCss`.
 * The button's `aria-disabled` value selects the look: a quiet panel by default, and bright action
 * colours once it is "false". While the die rolls or lands, the animation is turned off on the
 * button and runs on the face inside it, so the text beside it stays still. Screens up to 600px
 * high get a lower button and a smaller face.
 */
export const STYLES = `
.qeb-game .qeb-board { border-radius: 5%; }
.qeb-game .snl-hud { display: block; width: min(100%, 20rem); min-width: 0; padding: 0; background: none; box-shadow: none; }
.qeb-game .snl-die { display: flex; align-items: center; justify-content: center; gap: 0.75rem; width: 100%; min-height: 3.6rem; padding: 0.25rem 1rem; border: 1px solid rgb(215 185 120 / 0.45); border-radius: 1.1rem; background: linear-gradient(160deg, var(--qeb-panel), var(--qeb-panel-inner)); box-shadow: inset 0 1px rgb(255 255 255 / 0.08), 0 6px 14px rgb(0 0 0 / 0.3); color: var(--qeb-text-mid); font-weight: 700; }
.qeb-game .snl-die[aria-disabled="true"] { transform: none; }
.qeb-game .snl-die[aria-disabled="false"] { border-color: transparent; background: linear-gradient(color-mix(in srgb, var(--qeb-action) 76%, var(--qeb-text-hi)), var(--qeb-action)); box-shadow: 0 3px var(--qeb-action-edge); color: var(--qeb-action-text); font-size: 1.05rem; font-weight: 900; }
.qeb-game .snl-die .qeb-die-face { display: grid; flex: none; }
.qeb-game .snl-die .qeb-die-face svg { width: 46px; height: 46px; }
.qeb-game .snl-die.qeb-dice-rolling, .qeb-game .snl-die.qeb-dice-landed { animation: none; }
.qeb-game .snl-die.qeb-dice-rolling .qeb-die-face { animation: qeb-dice-roll 450ms var(--qeb-ease-out); }
.qeb-game .snl-die.qeb-dice-landed .qeb-die-face { animation: qeb-dice-land 350ms var(--qeb-ease-settle); }
@media (max-height: 600px) {
  .qeb-game .snl-die { min-height: 2.9rem; }
  .qeb-game .snl-die .qeb-die-face svg { width: 38px; height: 38px; }
}
`;
