/*
 * Pressing a message stores it with its name and text and opens a dialog, which passes the chosen
 * reason to `submit` together with that stored message. What is reported and whether the dialog is
 * open are separate states, so closing keeps the content in place until another message is
 * pressed.
 */
import { type ReactNode, useMemo, useState } from "react";
import type { ApiResult } from "@/core/requests/request";
import type { ReportReason } from "@/domain/vocabulary";
import { LateReportDialog } from "../reports/LateReportDialog";
import type { ChatMessage } from "./chatMessages";
import type { LinePress } from "./MessageLine";

interface ReportedLine {
  line: ChatMessage;
  name: string;
  text: string;
}

/** Makes messages reportable. With `quotes`, the dialog shows the message. */
export function useLineReport(
  submit: (line: ChatMessage, reason: ReportReason) => Promise<ApiResult>,
  { quotes = false } = {},
): { press: LinePress; dialog: ReactNode } {
  const [reported, setReported] = useState<ReportedLine | null>(null);
  const [open, setOpen] = useState(false);
  // Needs no dependencies, as state setters never change, so message lines get the same object on
  // every render.
  const press = useMemo<LinePress>(
    () => ({
      label: "chat.room.reportLabel",
      onPress(line, said) {
        setReported({ line, ...said });
        setOpen(true);
      },
    }),
    [],
  );
  const dialog = reported && (
    <LateReportDialog
      open={open}
      title={reported.name}
      {...(quotes && { excerpt: reported.text })}
      onSubmit={(reason) => submit(reported.line, reason)}
      onClose={() => setOpen(false)}
    />
  );
  return { press, dialog };
}
