/*
 * Keeps the search text shared by the field and the question list, and derives membership from
 * whether a session token exists. The list does the filtering and calls back to clear the text.
 */
import { useRef, useState } from "react";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { SearchField } from "@/ui/controls/SearchField";
import { SupportFaqList } from "./SupportFaqList";

/** The FAQ as a separate section, also available offline. */
export function SupportFaq() {
  const { t } = useTranslation();
  const isMember = useSessionToken() !== null;
  const [query, setQuery] = useState("");
  const place = useRef<HTMLDivElement>(null);
  return (
    <div ref={place} className="ds-support-body">
      <SearchField
        value={query}
        onChange={setQuery}
        label={t("support.faq.search")}
        placeholder={t("support.faq.example")}
      />
      <SupportFaqList
        query={query}
        isMember={isMember}
        onClear={() => {
          setQuery("");
          // The clear button disappears once questions show again, so focus moves to the field
          // instead of getting lost.
          place.current?.querySelector("input")?.focus();
        }}
      />
    </div>
  );
}
