import type { Table } from "./table";

/**
 * Announces a text to screen readers, together with the latest move. Not needed for notices, which
 * are announced automatically.
 */
export function speak(table: Table, text: string): void {
  const { spoken, els } = table;
  if (!text || spoken.some((line) => line.text === text)) return;
  table.spokenCount += 1;
  table.spoken = [...spoken, { id: table.spokenCount, text }];
  // Standalone tables have their own live region.
  if (els.voice) els.voice.textContent = text;
  table.host?.refreshPresentation();
}
