/*
 * Keeps which of the two terminal tabs is open, beginning with sales.
 */
import { useState } from 'react';

const TABS = [
  { id: 'sale', label: 'Venta' },
  { id: 'print', label: 'Impresión' },
] as const;

export function usePosTerminalTabs() {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('sale');
  return { tabs: TABS, tab, setTab };
}
