/**
 * Builds matching element ids for a tab and its panel.
 */
export function tabId(value: string): string {
  return `ds-tab-${value}`;
}

export function tabPanelId(value: string): string {
  return `ds-tabpanel-${value}`;
}
