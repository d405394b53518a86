/*
 * Builds on `Card` without padding, so that the lines between rows reach both edges, and clips
 * rows at its border.
 */
import type { ReactNode } from "react";
import { joinClasses } from "../foundations/joinClasses";
import { Card } from "./Card";

interface CardListProps {
  children: ReactNode;
  className?: string;
}

/** Rows on one card, separated by thin lines. */
export function CardList({ children, className }: CardListProps) {
  return (
    <Card pad="none" className={joinClasses("divide-y divide-ds-line overflow-hidden", className)}>
      {children}
    </Card>
  );
}
