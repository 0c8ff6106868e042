const SERVICES: Readonly<Record<string, string>> = {
  TAKEAWAY: 'LLEVAR',
  'PARA LLEVAR': 'LLEVAR',
  DINE_IN: 'COMER AQUÍ',
  'EN LOCAL': 'COMER AQUÍ',
};

/**
 * Where the order goes, for the band that people look for first. Takes the code of a dining mode or
 * its label: receipts carry one, kitchen tickets the other.
 */
export function printServiceLabel(
  diningMode: string | null | undefined,
  tableLabel: string | null | undefined,
): string | null {
  const table = tableLabel?.trim().toUpperCase();
  if (table) return /^MESA\b/.test(table) ? table : `MESA ${table}`;
  const mode = diningMode?.trim().toUpperCase();
  return mode ? (SERVICES[mode] ?? mode) : null;
}
