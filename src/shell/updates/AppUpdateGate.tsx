import type { ReactNode } from 'react';
import { useAppUpdateGate } from './appRelease';
import { ForcedUpdateScreen } from './ForcedUpdateScreen';

/** Takes the place of the whole app while the installed version may no longer sell. */
export function AppUpdateGate({ children }: { children: ReactNode }) {
  const { verdict, downloadUrl } = useAppUpdateGate();
  return verdict === 'blocked' && downloadUrl ? (
    <ForcedUpdateScreen downloadUrl={downloadUrl} />
  ) : (
    children
  );
}
