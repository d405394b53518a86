import { escapeHtml } from "@/runtime/markup";
import { cardFaceHtml } from "../../cards/cards";
import { isOwn } from "../../cards/players";
import type { HokmState } from "../rules";
import type { HokmTable } from "./view";
import { playLine, trickReason } from "./words";

export function lastTrickHtml(table: HokmTable, state: HokmState): string | null {
  const { lastTrick, players } = state;
  if (!lastTrick) return null;
  const text = (key: string) => escapeHtml(table.text(key));
  const items = lastTrick.plays.map((play) => {
    const player = players[play.seat]!;
    const takes = play.seat === lastTrick.winnerSeat;
    const name = escapeHtml(isOwn(table, player) ? table.text("ui.you") : table.nameOf(player));
    const line = escapeHtml(playLine(table, state, play, takes));
    return (
      `<li data-winner="${takes}" aria-label="${line}">${cardFaceHtml(play.card, "hokm-last-card")}` +
      `<bdi title="${name}">${name}</bdi></li>`
    );
  });
  return (
    `<div class="qeb-results-card qeb-rules-card hokm-history" dir="${table.host?.dir}">` +
    `<h3>${text("ui.lastTrick")}</h3><div class="qeb-rules-scroll" tabindex="0">` +
    `<p class="hokm-last-reason">${escapeHtml(trickReason(table, state, lastTrick))}</p>` +
    `<ol class="hokm-last-trick-list">${items.join("")}</ol></div>` +
    `<div class="qeb-results-actions"><button type="button" class="qeb-btn qeb-btn--primary" ` +
    `data-action="close-sheet">${text("ui.backToTable")}</button></div></div>`
  );
}
