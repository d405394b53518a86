/*
 * Runs the support centre from one place object, which holds the current view with its ticket,
 * draft and search text. The helpers from supportViews compute the next place, this component
 * stores it, and the views table draws the content that belongs to it. The player's requests are
 * loaded here because their counts decide which actions are offered, and they are reloaded when a
 * request is sent or updated or the history is opened. The FAQ list stands outside the table so
 * that it can stay mounted behind another view.
 */
import { type ReactNode, useRef, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { SearchField } from "@/ui/controls/SearchField";
import { ReportPath } from "../reports/ReportPath";
import { SupportFaqList } from "./SupportFaqList";
import { SupportHeader, type SupportViewProps } from "./SupportHeader";
import { SupportHistoryList } from "./SupportHistoryList";
import { SupportMenu } from "./SupportMenu";
import { SupportSentView } from "./SupportSentView";
import { SupportSignIn } from "./SupportSignIn";
import { SupportTicketForm } from "./SupportTicketForm";
import { SupportTicketThread } from "./SupportTicketThread";
import { isFeedback, type SupportTicket, supportApi } from "./support";
import {
  begin,
  chooseTopic,
  draftOf,
  goBack,
  openForm,
  SUPPORT_START,
  type SupportAction,
  type SupportPlace,
  type SupportView,
  search,
  showSent,
  writeDraft,
} from "./supportViews";
import { useViewFocus } from "./useViewFocus";

/** FAQ, support requests and reports, one view at a time. */
export default function SupportCentre(frame: SupportViewProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const token = useSessionToken();
  const isMember = token !== null;
  const mine = useResource(supportApi.mine, {
    owner: token,
    skip: offline,
    failOnRefreshError: true,
  });
  // Both counts are 0 until the requests have been loaded, and stay so when there are none to
  // load.
  const { open = 0, maxOpen = 0 } = mine.data ?? {};
  // With 3 open of 3 the limit is reached, with 1 of 3 it isn't. Without the first check, the 0 of
  // 0 before loading would count as reached and block writing.
  const atLimit = maxOpen > 0 && open >= maxOpen;
  const canWrite = !offline && !atLimit;
  // A report needs only a connection, because the limit applies to open requests. The history also
  // needs a session, and the remaining actions write a request, so they share canWrite.
  const offers: Record<SupportAction, boolean> = {
    report: !offline,
    history: !offline && isMember,
    bug: canWrite,
    feedback: canWrite,
    game_request: canWrite,
    write: canWrite,
  };

  const [place, setPlace] = useState(SUPPORT_START);
  const { view, ticket } = place;
  const body = useRef<HTMLDivElement>(null);
  const focus = useViewFocus(view, body);

  // The FAQ passes its own starting place, since the place of this render doesn't have fromFaq set
  // yet. The history is reloaded when opened, to show replies that arrived since the last load.
  function choose(action: SupportAction, from = place): void {
    if (action === "history") mine.reload();
    setPlace(begin(from, action, isMember));
  }
  function update(next: SupportTicket): void {
    // Updates the list of requests, too.
    if (isMember) mine.reload();
    // An update can arrive after the player has moved on. Comparing ids with the current place
    // keeps it from replacing a different ticket.
    setPlace((now) => (now.ticket?.id === next.id ? { ...now, ticket: next } : now));
  }

  // Functions instead of elements, so that only the current view is built. The Record type demands
  // an entry for each view.
  const views: Record<SupportView, () => ReactNode> = {
    menu: () => (
      <SupportMenu
        isMember={isMember}
        offline={offline}
        offers={offers}
        openCount={open}
        onChoose={choose}
        onQuestions={() => setPlace({ ...place, view: "faq" })}
      />
    ),
    // The FAQ list is drawn below the table, where it can remain mounted.
    faq: () => null,
    report: () => (
      <ReportPath
        {...frame}
        canWrite={canWrite}
        onIncident={() => setPlace(openForm(place, "abuse"))}
      />
    ),
    account: () => <SupportSignIn onClose={frame.onClose} />,
    // The topic and the draft live in the place, not in the form, so they survive when the form is
    // unmounted.
    ticket: () => (
      <SupportTicketForm
        {...frame}
        topic={place.topic}
        general={place.general}
        draft={draftOf(place)}
        onTopic={(topic) => setPlace(chooseTopic(place, topic))}
        onDraft={(draft) => setPlace(writeDraft(place, draft))}
        onSent={(sent) => {
          // Works on the current place, since the one from this render can be outdated when the
          // answer arrives. The reload then brings the open count, and with it the limit, up to
          // date.
          setPlace((now) => showSent(now, sent));
          mine.reload();
        }}
      />
    ),
    // Guests get no way to the history, which needs a session.
    sent: () => (
      <SupportSentView
        ticket={ticket}
        onUpdate={update}
        onHistory={isMember ? () => choose("history") : undefined}
      />
    ),
    history: () => (
      <SupportHistoryList
        tickets={mine.data?.tickets ?? null}
        failed={mine.failed}
        onRetry={mine.reload}
        onOpen={(chosen) => setPlace({ ...place, ticket: chosen, view: "detail" })}
        onWrite={canWrite ? () => choose("write") : undefined}
      />
    ),
    // Draws nothing if the place has no ticket.
    detail: () => ticket && <SupportTicketThread ticket={ticket} onUpdate={update} />,
  };
  // The menu and the FAQ share one search field at the same position, so it stays mounted, and
  // keeps its focus, when the view changes between them.
  const searches = view === "menu" || view === "faq";

  return (
    <>
      <SupportHeader
        {...frame}
        title={titleOf(place, t)}
        headingRef={focus.heading}
        onBack={view !== "menu" && (() => setPlace(goBack(place)))}
      />
      <div ref={body} className="ds-support-body">
        {searches && atLimit && <p role="status">{t("support.atLimit", { n: maxOpen })}</p>}
        {view === "menu" && offline && <p role="status">{t("support.center.offline")}</p>}
        {searches && (
          <SearchField
            value={place.query}
            onChange={(query) => setPlace(search(place, query))}
            label={t("support.faq.search")}
            placeholder={t("support.faq.example")}
          />
        )}
        {views[view]()}
        {(view === "faq" || place.fromFaq) && (
          // Hidden instead of unmounted, to keep its state while another view is open.
          <div hidden={view !== "faq"}>
            <SupportFaqList
              query={place.query}
              isMember={isMember}
              offers={offers}
              onAction={(action, button) => {
                // The button is handed over before the view changes and the list around it is
                // hidden.
                focus.returnTo(button);
                // fromFaq keeps the list mounted once the view is no longer "faq"; without it the
                // list would lose its state.
                choose(action, { ...place, fromFaq: true });
              }}
              onClear={() => {
                // Clearing the query hides the control that was pressed or changes the results
                // around it, so the focus is sent to the search field.
                setPlace({ ...place, query: "" });
                focus.onSearch();
              }}
            />
          </div>
        )}
      </div>
    </>
  );
}

/**
 * Chooses the heading for the current view. The order of the checks matters: the special views
 * come first, and what is left after them is the form.
 */
function titleOf(place: SupportPlace, t: (key: string) => string): string {
  const { view, ticket, general, topic } = place;
  if (view === "menu") return t("support.center.title");
  if (view === "account") return t("support.center.contact");
  // Falls back to the title of the history if there is no ticket to name.
  if (view === "detail") return ticket?.subject ?? t("support.center.history");
  // The name of the view is part of the text key here, so "history" gives
  // "support.center.history". A new view needs such a text or its own case above.
  if (view !== "ticket") return t(`support.center.${view}`);
  // Only the form gets this far. A general request is named before its topic is considered.
  if (general) return t("support.center.contact");
  return t(isFeedback(topic) ? "support.center.feedback" : `support.topics.${topic}`);
}
