import { MOTION_TOKENS } from "../../tokens";

const { easeOut, easeSettle, noticeEnter, noticeExit } = MOTION_TOKENS;

/** The lines that come and go over a table, and the banner of a great moment. */
export const FEEDBACK_STYLES = `
.qeb-flourish {
  --qeb-flourish-accent: var(--qeb-action);
  position: absolute;
  top: 14%;
  left: 50%;
  display: flex;
  align-items: center;
  gap: .6rem;
  width: max-content;
  max-width: min(92%, 24rem);
  min-height: 44px;
  padding: .4rem .9rem;
  border: 1px solid color-mix(in srgb, var(--qeb-flourish-accent) 45%, transparent);
  border-radius: 1.1rem;
  background: color-mix(in srgb, var(--qeb-panel) 94%, transparent);
  box-shadow: var(--ds-drop-lg, 0 14px 30px rgb(0 0 0 / .4));
  color: var(--qeb-text-hi);
  font-weight: 700;
  transform: translateX(-50%);
  animation: qeb-feedback-in ${noticeEnter} ${easeSettle};
}
.qeb-flourish--six { --qeb-flourish-accent: var(--qeb-brass); }
.qeb-flourish--capture, .qeb-flourish--danger { --qeb-flourish-accent: var(--qeb-danger); }
.qeb-flourish[data-state="closed"] { animation: qeb-feedback-out ${noticeExit} ${easeOut} forwards; }
.qeb-toast .qeb-flourish {
  position: static;
  min-height: 2.5rem;
  padding: .25rem .75rem;
  font-size: .875rem;
  transform: none;
}
.qeb-feedback-symbol { position: relative; display: grid; flex: none; place-items: center; width: 2rem; height: 2rem; }
.qeb-feedback-art { position: absolute; inset: 0; width: 100%; height: 100%; object-fit: contain; }
.qeb-feedback-icon { width: 1.5rem; height: 1.5rem; color: var(--qeb-flourish-accent); }
.qeb-feedback-text { min-width: 0; overflow-wrap: anywhere; }
@keyframes qeb-feedback-in { from { opacity: 0; translate: 0 -12px; scale: .94; } }
@keyframes qeb-feedback-out { to { opacity: 0; translate: 0 -8px; scale: .97; } }

.qeb-banner {
  position: relative;
  overflow: hidden;
  padding: .5rem 1rem;
  border-radius: var(--qeb-r-card);
  background: linear-gradient(120deg, var(--qeb-action-edge), var(--qeb-action));
  color: var(--qeb-action-text);
  font-weight: 700;
}
.qeb-banner::after {
  content: "";
  position: absolute;
  inset: 0;
  background: linear-gradient(100deg, transparent 35%, rgb(255 255 255 / .35) 50%, transparent 65%);
  transform: translateX(-100%);
  animation: qeb-sheen 2.4s ease-in-out infinite;
}
@keyframes qeb-sheen { to { transform: translateX(100%); } }
`;
