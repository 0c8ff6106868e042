import { deviceStore } from '@/core/device/deviceStore';

export type TablesView = 'compact' | 'board' | 'plan';

/** From this many tables on, drawings with chairs would take too much scrolling. */
const MANY_TABLES = 12;

const { useStore, change, hydrate } = deviceStore<{ view: TablesView | null }>({
  key: 'kova.tables.view.v1',
  initial: { view: null },
  read: readTablesView,
  write: ({ view }) => view ?? '',
});

void hydrate();

/** The view last chosen on this device, or the one that suits the number of tables. */
export function useTablesView(unmergedCount: number) {
  const chosen = useStore(({ view }) => view);
  return {
    view: chosen ?? (unmergedCount >= MANY_TABLES ? 'compact' : 'board'),
    setView: (view: TablesView) => change(() => ({ view })),
  };
}

export function readTablesView(text: string): { view: TablesView } | null {
  return text === 'compact' || text === 'board' || text === 'plan' ? { view: text } : null;
}
