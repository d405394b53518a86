import { type RefObject, useCallback, useRef, useState } from "react";
import { useUpdateHold } from "@/core/update/useUpdate";

export interface ComposerDraft {
  draft: string;
  setDraft(text: string): void;
  sending: boolean;
  /** Sends what is typed; `send` answers whether it was accepted. */
  submit(send: (text: string) => Promise<boolean>): Promise<void>;
  /** Where it is typed. */
  field: RefObject<HTMLInputElement | null>;
}

/** What somebody is typing. It leaves the field when it is sent, and comes back when that fails. */
export function useComposerDraft(): ComposerDraft {
  const [draft, show] = useState("");
  const [sending, setSending] = useState(false);
  const latest = useRef("");
  const inFlight = useRef(false);
  const field = useRef<HTMLInputElement>(null);
  /** What failed while somebody typed on: it comes back once the field is empty. */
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
