import { type RefObject, useCallback, useRef, useState } from "react";
import { useUpdateHold } from "@/core/update/useUpdate";

export interface ComposerDraft {
  draft: string;
  setDraft(text: string): void;
  sending: boolean;
  /** Sends the text; `send` returns whether it was accepted. */
  submit(send: (text: string) => Promise<boolean>): Promise<void>;
  /** Ref of the input. */
  field: RefObject<HTMLInputElement | null>;
}

/** The text being typed. It is cleared when sent, and restored if that fails. */
export function useComposerDraft(): ComposerDraft {
  const [draft, show] = useState("");
  const [sending, setSending] = useState(false);
  const latest = useRef("");
  const inFlight = useRef(false);
  const field = useRef<HTMLInputElement>(null);
  /** Failed messages, restored when the field is empty. */
  const unsent = useRef<string[]>([]);
  useUpdateHold(draft !== "" || sending);

  const setDraft = useCallback((text: string) => {
    latest.current = text;
    show(text);
  }, []);

  const submit = useCallback(
    async (send: (text: string) => Promise<boolean>) => {
      const text = latest.current.trim();
      if (!text || inFlight.current) return;
      inFlight.current = true;
      setSending(true);
      setDraft("");
      let accepted = false;
      try {
        accepted = await send(text);
      } finally {
        inFlight.current = false;
        setSending(false);
        if (!accepted) unsent.current.push(text);
        if (latest.current === "") setDraft(unsent.current.shift() ?? "");
      }
    },
    [setDraft],
  );

  return { draft, setDraft, sending, submit, field };
}
