import { useCallback, useRef, useState } from "react";
import { useUpdateHold } from "@/core/update/useUpdate";

export interface ComposerDraft {
  draft: string;
  setDraft(text: string): void;
  sending: boolean;
  /** Sends what is typed; `send` answers whether it was accepted. */
  submit(send: (text: string) => Promise<boolean>): Promise<void>;
}

/** What somebody is typing. It leaves the field when it is sent, and comes back when that fails. */
export function useComposerDraft(): ComposerDraft {
  const [draft, show] = useState("");
  const [sending, setSending] = useState(false);
  const latest = useRef("");
  const inFlight = useRef(false);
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
        // Whoever has typed on meanwhile keeps that.
        if (!accepted && latest.current === "") setDraft(text);
      }
    },
    [setDraft],
  );

  return { draft, setDraft, sending, submit };
}
