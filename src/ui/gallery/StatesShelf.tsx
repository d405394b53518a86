/*
 * Shows what the kit draws when content is empty, failed, blocked or still on its way. StatesShelf
 * holds the fixed samples and a gate that a button opens and closes. ListInEveryState is a
 * separate component with its own state: a segmented control picks one of five situations, and the
 * props of ListStates are derived from that pick. Loading older rows is played with a timer, so no
 * request is made.
 */
import { useState } from "react";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { CardList } from "@/ui/surfaces/CardList";
import { ChatSkeleton } from "@/ui/surfaces/ChatSkeleton";
import { ContextLoader } from "@/ui/surfaces/ContextLoader";
import { Countdown } from "@/ui/surfaces/Countdown";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { ListStates } from "@/ui/surfaces/ListStates";
import { PageSection } from "@/ui/surfaces/PageSection";
import { ProfileSkeleton } from "@/ui/surfaces/ProfileSkeleton";
import { RankSkeleton } from "@/ui/surfaces/RankSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { SectionSkeleton } from "@/ui/surfaces/SectionSkeleton";
import { Spinner } from "@/ui/surfaces/Spinner";
import { ignore } from "./ButtonsShelf";
import { useSay } from "./useSay";

export function StatesShelf() {
  const say = useSay();
  const [gated, setGated] = useState(false);
  // The initializer function runs on the first render only, which fixes the deadline 125 seconds
  // ahead, or 2 minutes and 5 seconds. Computed directly in the body, it would move forward on
  // each render, for example when the gate opens, and the countdown would start over.
  const [end] = useState(() => Date.now() + 125_000);
  return (
    <>
      <PageSection title={say("خالی و خطا", "Empty and failed")}>
        <EmptyState
          icon="friends"
          title={say("هنوز دوستی نداری", "No friends yet")}
          action={<Button>{say("دعوت دوستان", "Invite friends")}</Button>}
        >
          {say("کد خودت را بفرست تا پیدایت کنند.", "Send your code so they can find you.")}
        </EmptyState>
        <RetryState message={say("فهرست نرسید", "The list did not arrive")} onRetry={ignore} />
        <Button variant="neutral" onClick={() => setGated(true)}>
          {say("پرده تمام‌صفحه", "Layer gate")}
        </Button>
        {gated && (
          <LayerGate
            icon="offline"
            title={say("بدون اینترنت", "Offline")}
            description={say("بازی‌های آفلاین باز است.", "Offline games stay open.")}
            action={<Button onClick={() => setGated(false)}>{say("برگشت", "Back")}</Button>}
          />
        )}
      </PageSection>
      <ListInEveryState />
      <PageSection title={say("در انتظار", "Waiting")}>
        <div className="flex items-center gap-4">
          <Countdown until={end} className="font-bold tabular-nums" />
          <Spinner size={24} label={say("در حال بارگذاری", "Loading")} />
          <ContextLoader icon="dice" />
        </div>
        <ListSkeleton />
        <ListSkeleton joined />
        <RankSkeleton rows={2} />
        <ProfileSkeleton />
        <SectionSkeleton sections={1} rows={2} />
        <ChatSkeleton />
      </PageSection>
    </>
  );
}

/**
 * "failed" means that the first rows did not arrive, while "moreFailed" means that rows are there
 * but the older ones did not follow.
 */
type ListState = "loading" | "failed" | "empty" | "rows" | "moreFailed";

function ListInEveryState() {
  const say = useSay();
  const [state, setState] = useState<ListState>("rows");
  const [busy, setBusy] = useState(false);
  // Busy is set at once, and after 1.5 seconds the outcome is always a failure, so the error below
  // the rows can be seen. The two updates in the timer are batched into one render, so the end of
  // busy and the error appear together.
  const load = () => {
    setBusy(true);
    setTimeout(() => {
      setBusy(false);
      setState("moreFailed");
    }, 1500);
  };
  // True when rows exist, and it decides two props. The count is 2 for "rows" and "moreFailed",
  // matching the two paragraphs in the card list, 0 for "empty", and null for "loading" and
  // "failed", where no number is known. The more prop is false unless rows are there.
  const there = state === "rows" || state === "moreFailed";
  return (
    <PageSection title={say("فهرست", "A list")}>
      <SegmentedControl
        size="sm"
        label={say("حالت", "State")}
        value={state}
        onChange={setState}
        options={[
          { value: "loading", label: say("در راه", "Loading") },
          { value: "failed", label: say("نرسید", "Failed") },
          { value: "empty", label: say("خالی", "Empty") },
          { value: "rows", label: say("ردیف‌ها", "Rows") },
          { value: "moreFailed", label: say("بقیه نرسید", "More failed") },
        ]}
      />
      <ListStates
        count={there ? 2 : state === "empty" ? 0 : null}
        empty={<EmptyState icon="timer" title={say("هنوز بازی نکرده‌ای", "No games yet")} />}
        failure={
          state === "failed" && {
            message: say("بازی‌ها نرسید.", "The games did not arrive."),
            // Retrying succeeds at once: the state becomes "rows", so failure turns false and
            // count goes from null to 2.
            onRetry: () => setState("rows"),
          }
        }
        more={
          there && {
            label: say("بازی‌های قدیمی‌تر", "Older games"),
            busy,
            onLoad: load,
            failed: state === "moreFailed" && say("بقیه نرسید.", "The rest did not arrive."),
          }
        }
      >
        <CardList>
          <p className="p-ds-row">{say("شطرنج با آرش", "Chess with Arash")}</p>
          <p className="p-ds-row">{say("تخته نرد با نگار", "Backgammon with Nora")}</p>
        </CardList>
      </ListStates>
    </PageSection>
  );
}
