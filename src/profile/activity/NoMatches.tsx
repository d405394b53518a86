/*
 * Draws an empty state with a button to the games page; callers choose the icon, tone and title,
 * while the action is set after the spread props and is therefore the same for all of them.
 */
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/Icon";
import { EmptyState } from "@/ui/surfaces/EmptyState";

/** Shown instead of an empty list of matches. */
export function NoMatches(props: { icon: IconName; tone: Tone; title: string }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  return (
    <EmptyState
      {...props}
      action={<Button onClick={() => navigate(paths.games)}>{t("activity.findGame")}</Button>}
    />
  );
}
