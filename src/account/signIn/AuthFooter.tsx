/*
 * Renders the footer with links to the legal documents and the help page, which open in a new tab.
 * It has two layouts: a sheet gets one sentence with the terms link inside, and other places get a
 * list of links. A hidden note tells screen readers about the new tab in both.
 */
import { type ReactNode, useId } from "react";
import { buildSettings } from "@/core/requests/buildSettings";
import { useTranslation } from "@/i18n/useTranslation";

interface AuthFooterProps {
  helpOnly?: boolean;
  /**
   * Leaving this out is a third case: the links then carry the documents' own titles.
   */
  presentation?: "page" | "sheet";
}

const { siteOrigin } = buildSettings;

/** Links to terms, privacy policy and help. */
export function AuthFooter({ helpOnly = false, presentation }: AuthFooterProps) {
  const { t } = useTranslation();
  const noteId = useId();
  // On a page, these are plain links with the documents' titles; in a sheet, they are part of a
  // sentence.
  const [terms, privacy] = presentation
    ? ["auth.footer.terms", "auth.footer.privacy"]
    : ["legal.terms.title", "legal.privacy.title"];

  const note = (
    <span id={noteId} className="sr-only">
      {t("auth.footer.newContext")}
    </span>
  );
  // A sheet with helpOnly skips this branch and gets the navigation below, reduced to the help
  // link.
  if (presentation === "sheet" && !helpOnly) {
    const notice = t("auth.footer.inlineNotice", { skipInterpolation: true });
    // The placeholder must survive translation so that a real link can take its place: "A
    // {{terms}} B" becomes "A ", the link and " B". A text without the placeholder puts the link
    // at its end.
    const [before, after] = notice.split("{{terms}}");
    return (
      <footer className="auth-flow__footer auth-flow__footer--inline">
        <p>
          {before}
          <DocumentLink path="/terms" describedBy={noteId}>
            {t("auth.footer.terms")}
          </DocumentLink>
          {after}
        </p>
        {note}
      </footer>
    );
  }
  return (
    <footer className="auth-flow__footer">
      {!helpOnly && <p>{t("auth.footer.notice")}</p>}
      <nav aria-label={t("auth.footer.navigation")} aria-describedby={noteId}>
        {!helpOnly && (
          <>
            <DocumentLink path="/terms">{t(terms!)}</DocumentLink>
            <DocumentLink path="/privacy">{t(privacy!)}</DocumentLink>
          </>
        )}
        <DocumentLink path="/help/account-access">{t("auth.footer.help")}</DocumentLink>
      </nav>
      {note}
    </footer>
  );
}

interface DocumentLinkProps {
  path: string;
  describedBy?: string;
  children: ReactNode;
}

function DocumentLink({ path, describedBy, children }: DocumentLinkProps) {
  return (
    <a
      href={siteOrigin + path}
      target="_blank"
      rel="noopener noreferrer"
      aria-describedby={describedBy}
    >
      {children}
    </a>
  );
}
