import type { Table } from "./table";

/**
 * For whoever cannot see the board: told with the move that it belongs to, in one line. Notices are
 * told so by themselves.
 */
export function speak(table: Table, text: string): void {
  const { spoken, els } = table;
  if (!text || spoken.some((line) => line.text === text)) return;
  table.spokenCount += 1;
  table.spoken = [...spoken, { id: table.spokenCount, text }];
  // Where no shell speaks for it, the table does.
  if (els.voice) els.voice.textContent = text;
  table.host?.refreshPresentation();
}
