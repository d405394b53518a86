import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";

interface PlayerProfileLinkProps {
  /** Null for players without a profile; then it isn't a link. */
  publicId: string | null;
  name: string;
  onOpen: (publicId: string) => void;
  className?: string;
  children: ReactNode;
}

/** Makes a portrait or name a link to the profile. */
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
