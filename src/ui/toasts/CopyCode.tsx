/*
 * Wraps its children in a button that copies `code`, which may differ from what the children show.
 * The label names the code, and `useCopy` shows the toast with the result, so nothing is awaited
 * here.
 */
import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { useCopy } from "./useCopy";

interface CopyCodeProps {
  code: string;
  children: ReactNode;
  className?: string;
}

/** A code that is copied when pressed. */
export function CopyCode({ code, children, className }: CopyCodeProps) {
  const { t } = useTranslation();
  const copy = useCopy();
  return (
    <Pressable
      scale="control"
      label={t("common.copy.label", { code })}
      className={joinClasses("ds-copy-code", className)}
      onClick={() => void copy(code)}
    >
      {children}
    </Pressable>
  );
}
