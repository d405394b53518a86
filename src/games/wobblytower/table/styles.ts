/**
 * Styles the dock, the guide and its small animated lesson. The choices stay left to right in
 * every language, so their sides keep their meaning. Both animations run only without a preference
 * for reduced motion: the sway ends after six passes of 2 s, and the landing ends at the element's
 * own position.
 */
export const STYLES = `
.qeb-game .qeb-hud:has(.wt-dock) { width: 100%; max-width: 26rem; }
.qeb-game .wt-dock { display: grid; }
.qeb-game .wt-dock .qeb-btn { min-width: 44px; min-height: 48px; }
.qeb-game .wt-lesson { display: block; width: 100%; height: clamp(90px, 17dvh, 152px); }
.qeb-game .wt-choices { display: grid; grid-template-columns: 1fr 1fr; gap: 0.5rem; direction: ltr; }
.qeb-game .wt-guide [hidden] { display: none; }
.qeb-game .wt-guide .qeb-results-actions { display: grid; grid-template-columns: auto 1fr; }
.qeb-game .wt-choices [aria-pressed="true"] { box-shadow: inset 0 0 0 2px var(--qeb-brass); }
.qeb-game .wt-caption { min-height: 2.9em; margin: 0.4rem 0; text-align: center; }
.qeb-game .wt-rules { white-space: pre-line; }
@media (prefers-reduced-motion: no-preference) {
  .qeb-game .wt-suspended { animation: wt-sway 2s ease-in-out 6 alternate; }
  .qeb-game .wt-placed { animation: wt-land 0.32s ease-in; }
}
@keyframes wt-sway { from { transform: translateX(-26px); } to { transform: translateX(22px); } }
@keyframes wt-land { from { transform: translateY(-24px); } }
`;
