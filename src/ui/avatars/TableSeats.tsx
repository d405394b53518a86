import "./tableSeats.css";
import type { ReactNode } from "react";
import { joinClasses } from "../foundations/joinClasses";

interface TableSeatsProps {
  children: ReactNode;
  className?: string;
}

/** The seats of a table, in playing order. */
export function TableSeats({ children, className }: TableSeatsProps) {
  return <ol className={joinClasses("ds-table-seats", className)}>{children}</ol>;
}
