import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import {
  tenantSettingsQuery,
  useUpdateTenantSettings,
} from '@/domain/branches/business-settings/tenantSettingsQueries';
import { parseStoredLayout, type QrSheetLayout } from './qrSheetLayout';
import { saveLatestDesign, unsavedDesign } from './saveLatestDesign';

/**
 * The design that the business keeps. It is stored whole, so it can only be changed once the newest
 * one has been read: a colleague's would be lost with the next save.
 */
export function useSheetDesign() {
  const settings = useQuery({ ...tenantSettingsQuery, refetchOnMount: 'always' });
  const { mutateAsync: update } = useUpdateTenantSettings();
  const [held, setHeld] = useState(unsavedDesign);
  const latest = useRef(held);
  const hasToldFailure = useRef(false);

  const isRead = settings.isFetchedAfterMount && !settings.isError && settings.data !== undefined;
  const stored = parseStoredLayout(settings.data?.qrSheetLayout);
  // From here on the page stays as people see it, whoever changes the stored one.
  if (!held && isRead) setHeld(stored);
  const layout = held ?? stored;

  async function save(next: QrSheetLayout) {
    try {
      await saveLatestDesign(next, async (qrSheetLayout) => {
        await update({ qrSheetLayout });
        hasToldFailure.current = false;
      });
    } catch (error) {
      // Every letter typed is a save.
      if (!hasToldFailure.current) addToast(errorToast(error, 'No se pudo guardar el diseño'));
      hasToldFailure.current = true;
    }
  }

  return {
    layout,
    canChange: held !== null,
    /** The design that the business chose is still to come, and nothing speaks against it. */
    isReading: held === null && settings.failureCount === 0 && !settings.isError,
    isFailed: held === null && settings.isError && !settings.isFetching,
    retry: () => void settings.refetch(),
    change(changes: Partial<QrSheetLayout>) {
      latest.current = { ...(latest.current ?? layout), ...changes };
      setHeld(latest.current);
      void save(latest.current);
    },
  };
}
