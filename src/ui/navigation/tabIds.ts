/** The id of a tab, by which its panel names itself. */
export function tabId(value: string): string {
  return `ds-tab-${value}`;
}

/** The id that the panel of a tab has. */
export function tabPanelId(value: string): string {
  return `ds-tabpanel-${value}`;
}
