import { modality } from '@/platform/modality';

const noted = new Set<() => boolean>();

/** Notes what would be lost with its tab, or with the session. Answers how to stop. */
export function noteUnsavedWork(hasWork: () => boolean) {
  noted.add(hasWork);
  const stopAsking = modality.onTabClose(hasWork);
  return () => {
    noted.delete(hasWork);
    stopAsking();
  };
}

/** Whether anything that is open holds work that was saved nowhere. */
export const hasUnsavedWork = () => [...noted].some((hasWork) => hasWork());
