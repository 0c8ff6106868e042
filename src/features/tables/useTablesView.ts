import { useEffect, useRef, useState } from 'react';
import { keyValueStore } from '@/platform/keyValueStore';

export type TablesView = 'compact' | 'board' | 'plan';

const STORAGE_KEY = 'kova.tables.view.v1';

/** From this many tables on, drawings with chairs would take too much scrolling. */
const MANY_TABLES = 12;

/** The view last chosen on this device, or the one that suits the number of tables. */
export function useTablesView(unmergedCount: number) {
  const [chosen, setChosen] = useState<TablesView | null>(null);
  const hasPicked = useRef(false);

  useEffect(() => {
    keyValueStore.getItem(STORAGE_KEY).then(
      (stored) => {
        if (isView(stored) && !hasPicked.current) setChosen(stored);
      },
      () => undefined,
    );
  }, []);

  return {
    view: chosen ?? (unmergedCount >= MANY_TABLES ? 'compact' : 'board'),
    setView(view: TablesView) {
      hasPicked.current = true;
      setChosen(view);
      keyValueStore.setItem(STORAGE_KEY, view).catch(() => undefined);
    },
  };
}

const isView = (text: string | null): text is TablesView =>
  text === 'compact' || text === 'board' || text === 'plan';
