import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/session/persistStorage';

export type DockPrefs = {
  readonly order?: readonly string[];
  readonly hidden?: readonly string[];
};

type DockPrefsState = {
  readonly byApp: Readonly<Record<string, DockPrefs>>;
  readonly setOrder: (appId: string, order: readonly string[]) => void;
  readonly toggleHidden: (appId: string, actionId: string) => void;
  readonly resetApp: (appId: string) => void;
};

export const useDockPrefsStore = create<DockPrefsState>()(
  persist(
    (set) => {
      const change = (appId: string, next: (prefs: DockPrefs) => DockPrefs) =>
        set(({ byApp }) => ({ byApp: { ...byApp, [appId]: next(byApp[appId] ?? {}) } }));
      return {
        byApp: {},
        setOrder: (appId, order) => change(appId, (prefs) => ({ ...prefs, order })),
        toggleHidden: (appId, actionId) =>
          change(appId, (prefs) => ({ ...prefs, hidden: toggled(prefs.hidden ?? [], actionId) })),
        resetApp: (appId) => set(({ byApp: { [appId]: _removed, ...byApp } }) => ({ byApp })),
      };
    },
    {
      name: 'kova-dock-prefs',
      version: 1,
      storage: persistedRecord('local', readStoredPrefs),
      partialize: ({ byApp }) => ({ byApp }),
    },
  ),
);

export const useDockPrefs = (appId: string): DockPrefs | undefined =>
  useDockPrefsStore((state) => state.byApp[appId]);

function readStoredPrefs(stored: unknown): Pick<DockPrefsState, 'byApp'> | null {
  const { byApp } = (stored ?? {}) as Partial<DockPrefsState>;
  return byApp && Object.values(byApp).every(isDockPrefs) ? { byApp } : null;
}

const isDockPrefs = (prefs: Partial<DockPrefs> | null) =>
  prefs !== null && [prefs.order, prefs.hidden].every((ids) => ids === undefined || isIdList(ids));

const isIdList = (ids: unknown) => Array.isArray(ids) && ids.every((id) => typeof id === 'string');

const toggled = (ids: readonly string[], id: string) =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];
