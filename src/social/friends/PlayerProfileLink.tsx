import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";

interface PlayerProfileLinkProps {
  /** Null for somebody who has no profile: then it is only what it shows. */
  publicId: string | null;
  name: string;
  onOpen: (publicId: string) => void;
  className?: string;
  children: ReactNode;
}

/** A face or a name that leads to its player's profile. */
export function PlayerProfileLink({
  publicId,
  name,
  onOpen,
  className,
  children,
}: PlayerProfileLinkProps) {
  const { t } = useTranslation();
  if (publicId === null) return children;
  return (
    <Pressable
      scale="control"
      label={t("friends.openProfile", { name })}
      className={className}
      onClick={() => onOpen(publicId)}
    >
      {children}
    </Pressable>
  );
}
